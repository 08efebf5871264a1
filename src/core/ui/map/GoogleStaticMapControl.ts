import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Consts } from '#core/consts/Consts';
import { consts } from '#core/consts/constants';
import type { StillMapContent } from '#core/geo/maps/leaflet/drawStillMap';
import { type StaticMapMarker, writeMarker } from '#core/geo/maps/StaticMapMarker';
import type { IRoute } from '#core/routes/IRoute';
import type { IRouteLoader } from '#core/routes/IRouteLoader';
import { GoogleRouteView, markEnds } from '#core/routes/views/static/GoogleRouteView';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { LateControl } from '#core/ui/common/more/LateControl';
import { Wait } from '#core/ui/common/Wait';
import { settings } from '#platform/settings';

type RouteLoad = Outcome<[IRouteLoader], [IRouteLoader]>;

/** A picture of the map with marks or a route. Where no map provider draws it, a small map stands still. */
export class GoogleStaticMapControl extends LateControl {
  static {
    Classes.createClass(GoogleStaticMapControl, 'core.ui.GoogleStaticMapControl');
  }

  static readonly GOOGLE_STATIC_MAP_URL: string = '/maps/api/staticmap';

  static {
    Consts.copyTo(GoogleStaticMapControl);
  }

  /** What is shown, or on its way: the same is not fetched twice. */
  private m_address = '';
  /** For a route that is still being loaded. */
  private readonly m_wait = new Wait(this);

  showMarkers(markers: StaticMapMarker[]): void {
    this.m_wait.end();
    const placed = markers.filter(({ pos }) => pos.isValid());
    this.show(placed.map(writeMarker).join('&'), { markers: placed });
  }

  /** Shows a route, also one that is still being loaded. */
  showRoute(route: IRoute | RouteLoad): void {
    if ('getPoints' in route) {
      this.m_wait.end();
      this.drawRoute(route);
    } else this.m_wait.follow(route).done((loader) => this.drawRoute(loader.getRoute()));
  }

  private drawRoute(route: IRoute): void {
    this.show(new GoogleRouteView(route).getUrl(), { markers: markEnds(route), line: route.getPoints() });
  }

  private show(parameters: string, content: StillMapContent): void {
    const address = this.writeAddress(parameters);
    if (address === this.m_address) return;
    this.m_address = address;
    new Wait(this)
      .follow(settings.mapProvider ? this.fetchPicture(address) : this.drawMap(address, content))
      .fail(() => {
        if (address === this.m_address) this.m_address = '';
      });
  }

  private writeAddress(parameters: string): string {
    const [width, height] = ['width', 'height'].map((side) => this.getImage().getAttribute(side));
    const key = consts.GOOGLE_STATIC_MAP_KEY;
    const fields = [
      `size=${width}x${height}`,
      `language=${appDomain.app.getLocale()}`,
      consts.GOOGLE_MAPS_API_VERSION,
      parameters,
      ...(key ? [`key=${key}`] : []),
    ];
    return encodeURI(
      `//${settings.mapProvider}${GoogleStaticMapControl.GOOGLE_STATIC_MAP_URL}?${fields.join('&')}`,
    );
  }

  private fetchPicture(address: string): Outcome<[], [unknown]> {
    const image = this.getImage();
    image.src = address;
    return fromPromise(image.decode());
  }

  private drawMap(address: string, content: StillMapContent): Outcome<[], [unknown]> {
    const drawing = import('#core/geo/maps/leaflet/drawStillMap').then(({ drawStillMap }) => {
      if (address !== this.m_address) return;
      const div = document.createElement('div');
      this.jq('ground')[0].replaceChildren(div);
      drawStillMap(div, content);
    });
    return fromPromise(drawing);
  }

  private getImage(): HTMLImageElement {
    return this.jq('image')[0] as HTMLImageElement;
  }
}

export type IGoogleStaticMapControl = GoogleStaticMapControl;
