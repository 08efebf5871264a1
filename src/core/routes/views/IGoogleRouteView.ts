import type { GeoBounds } from '#core/geo/IGeoObject';
import type { StrokeOptions } from '#core/geo/maps/IGeoMap';
import type { IRoute } from '#core/routes/IRoute';

/** A route on the map: a line in the foreground on a wider one in the background. */
export interface IGoogleRouteView {
  getVisible(): boolean;
  setVisible(visible: boolean): void;
  getRoute(): IRoute;
  /** None for a route without points. */
  getBounds(): GeoBounds | null;
  getFStrokeOptions(): StrokeOptions;
  setFStrokeOptions(options: StrokeOptions): void;
  getBStrokeOptions(): StrokeOptions;
  setBStrokeOptions(options: StrokeOptions): void;
  /** Takes the route off the map. */
  remove(): void;
}
