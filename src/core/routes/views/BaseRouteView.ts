import { Observable } from '#core/base/Observable';
import { findBounds } from '#core/geo/findBounds';
import type { GeoBounds } from '#core/geo/IGeoObject';
import type {
  IGeoMap,
  IInfoWindow,
  IMapLine,
  IMapMarker,
  LineOptions,
  StrokeOptions,
} from '#core/geo/maps/IGeoMap';
import { Images } from '#core/resources/Images';
import { Strings } from '#core/resources/Strings';
import type { IRoute } from '#core/routes/IRoute';
import type { IRoutePoint } from '#core/routes/IRoutePoint';
import { RoutePointState } from '#core/routes/RoutePointState';
import type { IGoogleRouteView } from './IGoogleRouteView';
import { RoutePointView } from './RoutePointView';

const { STOP_END } = RoutePointState;

/** How one kind of route looks. */
interface RouteLook {
  /** Which pictures of the image table mark its places. */
  images: 'mapStaticRoute' | 'mapDynamicRoute';
  foreground: StrokeOptions;
  background: StrokeOptions;
  arrows: LineOptions['arrows'];
  zIndex: number;
  markersZIndex: number;
}

interface Mark {
  group: RoutePointView;
  marker: IMapMarker;
}

/** A route on the map, with marks where it begins and ends and where the vehicle stood. */
export abstract class BaseRouteView extends Observable implements IGoogleRouteView {
  protected readonly m_groups: RoutePointView[] = [];
  protected readonly m_line: IMapLine;
  /** The places of the line: one for each group, and the end of a finished route. */
  private m_path: IRoutePoint[] = [];
  private m_marks: Mark[] = [];
  private m_infoWindow?: IInfoWindow;
  private m_visible = true;
  private m_fStrokeOptions: StrokeOptions;
  private m_bStrokeOptions: StrokeOptions;

  constructor(
    protected m_route: IRoute,
    private readonly m_map: IGeoMap,
    private readonly m_look: RouteLook,
  ) {
    super();
    this.m_fStrokeOptions = m_look.foreground;
    this.m_bStrokeOptions = m_look.background;
    const { arrows, zIndex } = m_look;
    this.m_line = m_map.createLine({ strokes: this.getStrokes(), arrows, zIndex });
  }

  getVisible(): boolean {
    return this.m_visible;
  }

  setVisible(visible: boolean): void {
    this.m_visible = visible;
  }

  getRoute(): IRoute {
    return this.m_route;
  }

  /** What is drawn stays. */
  setRoute(route: IRoute): void {
    this.m_route = route;
  }

  getBounds(): GeoBounds | null {
    return findBounds(this.m_path);
  }

  getFStrokeOptions(): StrokeOptions {
    return this.m_fStrokeOptions;
  }

  setFStrokeOptions(options: StrokeOptions): void {
    this.m_fStrokeOptions = options;
    this.m_line.setStrokes(this.getStrokes());
  }

  getBStrokeOptions(): StrokeOptions {
    return this.m_bStrokeOptions;
  }

  setBStrokeOptions(options: StrokeOptions): void {
    this.m_bStrokeOptions = options;
    this.m_line.setStrokes(this.getStrokes());
  }

  remove(): void {
    this.cut(0);
    this.m_line.remove();
  }

  /** Draws further points behind those that are drawn. A finished route ends with its last point. */
  protected draw(points: readonly IRoutePoint[], isFinished: boolean): void {
    const first = this.m_route.getPoints()[0];
    const end = isFinished ? points.at(-1) : undefined;
    const drawn = this.m_path.length;
    let group: RoutePointView | undefined;
    for (const point of points) {
      const isContinued = group?.addPoint(point) ?? false;
      if (isContinued && point !== end) continue;
      if (!isContinued) {
        group = new RoutePointView();
        group.addPoint(point);
        this.m_groups.push(group);
      }
      this.m_path.push(point);
      if (point === first) this.mark('RouteMarkerStart', group!, point);
      else if (point === end) this.mark('RouteMarkerEnd', group!, point);
      if (!isContinued && RoutePointState.stateIsStopOrParking(point.state))
        this.mark(point.state > STOP_END ? 'RouteMarkerParking' : 'RouteMarkerStop', group!, point);
    }
    this.m_line.setPath(this.m_path.slice(drawn), drawn);
  }

  /** Takes away all but the first groups, whose places each have one point of the line. */
  protected cut(length: number): void {
    const left = new Set(this.m_groups.splice(length));
    this.m_path.length = length;
    this.m_marks = this.m_marks.filter(({ group, marker }) => {
      if (left.has(group)) marker.remove();
      return !left.has(group);
    });
  }

  protected onInfoOpened(): void {}

  private getStrokes(): StrokeOptions[] {
    return [this.m_bStrokeOptions, this.m_fStrokeOptions];
  }

  private mark(imageId: string, group: RoutePointView, point: IRoutePoint): void {
    const icon = Images.get(imageId)?.[this.m_look.images];
    if (!icon?.w || !icon.h) return;
    const marker = this.m_map.createMarker({
      icon,
      title: icon.popupInfo ? Strings.get(`MOVEMENT_STATUS_NAME_${point.state}`) : undefined,
      clickable: icon.popupInfo,
      zIndex: this.m_look.markersZIndex,
      position: point,
    });
    marker.on('click', () => {
      this.m_infoWindow?.close();
      this.m_infoWindow = marker.openInfo(Strings.get(icon.stringId!, group));
      this.onInfoOpened();
    });
    this.m_marks.push({ group, marker });
  }
}
