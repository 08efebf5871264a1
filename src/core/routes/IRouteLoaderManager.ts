import type { IRoute } from './IRoute';
import type { IRouteLoader } from './IRouteLoader';

export interface IRouteLoaderManager {
  createLoader(route: IRoute): IRouteLoader;
  getLoader(route: IRoute): IRouteLoader | undefined;
}
