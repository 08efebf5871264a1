import type { IRoute } from '#core/routes/IRoute';

/** A route in a picture of the map. */
export interface IGoogleRouteView {
  getRoute(): IRoute;
  /** The part of the picture's address that draws the route. */
  getUrl(): string;
}
