import { Observable } from '#core/base/Observable';
import { Consts } from '#core/consts/Consts';
import type {
  DiscIcon,
  IGeoMap,
  IMapLine,
  IMapMarker,
  IMapOverlay,
  IMapPolygon,
  LatLng,
  PolygonStyle,
  StrokeOptions,
} from '#core/geo/maps/IGeoMap';
import { findEdge, Outline } from '#core/layers/zones/Outline';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { ColorUtils } from '#core/utils/ColorUtils';
import { Validity } from '#core/utils/Validity';
import type { IZoneEditor } from '#core/zones/IZoneEditor';

/** It stands above all other shapes. */
const Z_INDEX = 5;
/** Corners stand above all marks that can not be dragged. */
const CORNER_Z_INDEX = 12;

/**
 * The outline of a zone while it is edited. Each corner is a handle, a tap on an edge adds one, and the whole can be
 * dragged; as long as it is open, a tap on the map adds a corner at its end. What would make edges cross is refused.
 * It tells of "changed", of "cornerTap" with the corner's number, and of "areaTap".
 */
export class ZoneFigure extends Observable {
  static {
    Classes.createClass(ZoneFigure, 'core.layers.zones.google.ZoneFigure');
  }

  static readonly ZONE_EDITOR_POLYGON_SETTINGS = {
    polygon: { strokeOpacity: 0, strokeWeight: 3, fillOpacity: 0.5, draggable: true },
    polyline: { strokeOpacity: 1, strokeWeight: 3 },
    /** So wide are the edges for a finger, and so far from a corner begins what is an edge. */
    insertPolyline: { strokeOpacity: 0, strokeWeight: 16 },
    /** The corners. */
    points: {
      default: { scale: 8, strokeOpacity: 0.8, strokeWeight: 2, fillOpacity: 1, fillColor: '#eeeeee' },
    },
    minLinesLinesAngleDeg: 1,
  };

  static {
    Consts.copyTo(ZoneFigure);
  }

  private readonly m_outline: Outline;
  private readonly m_area: IMapPolygon;
  private readonly m_line: IMapLine;
  private readonly m_handles: IMapMarker[] = [];
  private m_validCount = 0;
  private readonly m_onMapTap = (_event: unknown, place: LatLng) => {
    if (!this.m_outline.isClosed) this.addCorner(this.m_outline.corners.length, place);
  };

  constructor(
    private readonly m_map: IGeoMap,
    private readonly m_overlay: IMapOverlay,
    corners: readonly LatLng[],
    isClosed: boolean,
    private readonly m_editor: Pick<IZoneEditor, 'getColor' | 'getIsCommitting'>,
  ) {
    super();
    const { polygon, minLinesLinesAngleDeg } = ZoneFigure.ZONE_EDITOR_POLYGON_SETTINGS;
    this.m_outline = new Outline([...corners], isClosed, minLinesLinesAngleDeg);
    const shared = { zIndex: Z_INDEX, holdsTaps: true };
    this.m_area = m_map.createPolygon({ ...shared, style: this.getFill(), draggable: polygon.draggable });
    this.m_line = m_map.createLine({ ...shared, zIndex: Z_INDEX + 1, strokes: this.getStrokes() });
    this.m_area
      .on('click', () => this.trigger('areaTap'))
      .on('dragstart', () => this.showHandles(this.getIsFixed()))
      .on<LatLng>('drag', (_, shift) => this.move(shift))
      .on('dragend', () => this.showHandles(true));
    this.m_line.on<LatLng>('click', (_, place) => this.splitEdge(place));
    m_map.on('click', this.m_onMapTap);
    this.m_handles = corners.map((place) => this.createHandle(place));
    this.update();
  }

  /** Takes everything off the map. */
  clear(): void {
    this.m_map.off('click', this.m_onMapTap);
    for (const thing of [this.m_area, this.m_line, ...this.m_handles]) thing.remove();
  }

  getCorners(): readonly LatLng[] {
    return this.m_outline.corners;
  }

  /** As many of the corners as make an area. */
  getValidCorners(): readonly LatLng[] {
    return this.m_outline.corners.slice(0, this.m_validCount);
  }

  getValidity(): Validity {
    if (!this.m_validCount) return Validity.INVALID;
    const isWhole = this.m_validCount === this.m_outline.corners.length;
    return isWhole ? Validity.VALID : Validity.PARTIALLY_VALID;
  }

  getIsClosed(): boolean {
    return this.m_outline.isClosed;
  }

  /** Joins the last corner with the first. */
  close(): void {
    this.m_outline.isClosed = true;
    this.update();
  }

  canRemoveCorner(index: number): boolean {
    return this.m_outline.canRemove(index);
  }

  removeCorner(index: number): void {
    this.m_outline.corners.splice(index, 1);
    for (const handle of this.m_handles.splice(index, 1)) handle.remove();
    this.update();
  }

  /** Takes the colour that the user has chosen. */
  recolor(): void {
    this.m_area.setStyle(this.getFill());
    this.m_line.setStrokes(this.getStrokes());
    for (const handle of this.m_handles) handle.setIcon(this.getIcon());
  }

  private getFill(): PolygonStyle {
    const fillColor = ColorUtils.intToHexStr(ColorUtils.generateColorBGInt(this.m_editor.getColor()));
    return { ...ZoneFigure.ZONE_EDITOR_POLYGON_SETTINGS.polygon, fillColor };
  }

  private getStrokes(): StrokeOptions[] {
    const { insertPolyline, polyline } = ZoneFigure.ZONE_EDITOR_POLYGON_SETTINGS;
    return [insertPolyline, { ...polyline, strokeColor: this.m_editor.getColor() }];
  }

  private getIcon(): DiscIcon {
    return {
      ...ZoneFigure.ZONE_EDITOR_POLYGON_SETTINGS.points.default,
      strokeColor: this.m_editor.getColor(),
    };
  }

  private createHandle(position: LatLng): IMapMarker {
    const icon = this.getIcon();
    const handle = this.m_map.createMarker({
      icon,
      title: Strings.get('ZONE_CORNER'),
      position,
      clickable: true,
      draggable: true,
      zIndex: CORNER_Z_INDEX,
    });
    const findIndex = () => this.m_handles.indexOf(handle);
    return handle
      .on('click', () => {
        if (!this.getIsFixed()) this.trigger('cornerTap', findIndex());
      })
      .on<LatLng>('drag', (_, place) => this.moveCorner(findIndex(), place));
  }

  /** Nothing can be changed any more while it is saved. */
  private getIsFixed(): boolean {
    return this.m_editor.getIsCommitting();
  }

  private addCorner(index: number, place: LatLng): void {
    if (this.getIsFixed()) return;
    this.m_outline.corners.splice(index, 0, place);
    this.m_handles.splice(index, 0, this.createHandle(place));
    this.update();
  }

  /** A corner that may not follow the finger waits where it was. */
  private moveCorner(index: number, { lat, lng }: LatLng): void {
    const { corners } = this.m_outline;
    if (this.getIsFixed() || !this.m_outline.canMove(index, { lat, lng })) {
      this.m_handles[index].setPosition(corners[index]);
      return;
    }
    corners[index] = { lat, lng };
    this.update();
  }

  private splitEdge(place: LatLng): void {
    const projection = this.m_overlay.getProjection()!;
    const toPixel = (one: LatLng) => projection.fromLatLngToDivPixel(one);
    const { corners, isClosed } = this.m_outline;
    const tolerance = ZoneFigure.ZONE_EDITOR_POLYGON_SETTINGS.insertPolyline.strokeWeight;
    const edge = findEdge(corners.map(toPixel), isClosed, toPixel(place), tolerance);
    if (edge) this.addCorner(edge.index + 1, projection.fromDivPixelToLatLng(edge.near));
  }

  private move(shift: LatLng): void {
    if (this.getIsFixed()) return;
    const { corners } = this.m_outline;
    corners.forEach(({ lat, lng }, index) => {
      corners[index] = { lat: lat + shift.lat, lng: lng + shift.lng };
    });
    this.update();
  }

  private showHandles(isShown: boolean): void {
    this.m_handles.forEach((handle, index) => {
      handle.setPosition(this.m_outline.corners[index]);
      handle.setVisible(isShown);
    });
    this.update();
  }

  private update(): void {
    const { corners, isClosed } = this.m_outline;
    this.m_validCount = this.m_outline.countValid();
    this.m_line.setPath(isClosed ? [...corners, ...corners.slice(0, 1)] : corners);
    this.m_area.setPath(this.getValidCorners());
    this.trigger('changed');
  }
}
