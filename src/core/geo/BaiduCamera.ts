import { Classes } from '#core/system/Classes';
import { GoogleCamera } from './GoogleCamera';
import type { GeoBounds } from './IGeoObject';

/** Moves a `BaiduMap` as others are moved. */
export class BaiduCamera extends GoogleCamera {
  static {
    Classes.createClass(BaiduCamera, 'core.geo.BaiduCamera');
  }

  /** An empty route leaves the map as it is. */
  override showRoute(routeView: { getBounds(): GeoBounds | null }): void {
    super.showRoute(routeView);
  }
}
