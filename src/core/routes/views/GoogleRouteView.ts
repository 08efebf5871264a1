import { Consts } from '#core/consts/Consts';
import type { IGeoMap } from '#core/geo/maps/IGeoMap';
import type { IRoute } from '#core/routes/IRoute';
import { Classes } from '#core/system/Classes';
import { BaseRouteView } from './BaseRouteView';

/** A finished route. It tells of a "click" on its line or on one of its marks. */
export class GoogleRouteView extends BaseRouteView {
  static {
    Classes.createClass(GoogleRouteView, 'core.routes.views.GoogleRouteView');
  }

  static readonly GOOGLE_ROUTE_FOREGROUND_OPTIONS = { strokeColor: '#0b5563', strokeWeight: 6 };
  static readonly GOOGLE_ROUTE_BACKGROUNG_OPTIONS = { strokeColor: '#ffffff', strokeWeight: 9 };
  static readonly GOOGLE_ROUTE_ARROW_OPTIONS = { fillColor: '#ffffff', strokeColor: '#0b5563' };
  static readonly GOOGLE_ROUTE_Z_INDEX = 3;
  static readonly GOOGLE_ROUTE_MARKERS_Z_INDEX = 4;

  static {
    Consts.copyTo(GoogleRouteView);
  }

  constructor(route: IRoute, map: IGeoMap) {
    super(route, map, {
      images: 'mapStaticRoute',
      foreground: GoogleRouteView.GOOGLE_ROUTE_FOREGROUND_OPTIONS,
      background: GoogleRouteView.GOOGLE_ROUTE_BACKGROUNG_OPTIONS,
      arrows: GoogleRouteView.GOOGLE_ROUTE_ARROW_OPTIONS,
      zIndex: GoogleRouteView.GOOGLE_ROUTE_Z_INDEX,
      markersZIndex: GoogleRouteView.GOOGLE_ROUTE_MARKERS_Z_INDEX,
    });
    this.m_line.on('click', () => this.trigger('click'));
    this.draw(route.getPoints(), true);
  }

  protected override onInfoOpened(): void {
    this.trigger('click');
  }
}
