import type { Outcome } from '#core/base/Deferred';
import type { OrderStatus } from '#core/server/OrderStatus';
import type { IRoute } from './IRoute';

/** The server's order of one route, from its start until the route is loaded. */
export interface IRouteLoader {
  /** The order's id; none before the server has accepted it. */
  getId(): string | undefined;
  getRoute(): IRoute;
  getOrderStatus(): OrderStatus | undefined;
  start(): Outcome<[IRouteLoader], [IRouteLoader]>;
  cancel(): void;
  checkLoaded(): Outcome<[IRouteLoader], [IRouteLoader]>;
  updateProgress(progress: { orderStatus: OrderStatus }): void;
}
