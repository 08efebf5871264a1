import { Observable } from '#core/base/Observable';
import type { IMapLine, LatLng, LineOptions, StrokeOptions } from '#core/geo/maps/IGeoMap';
import { listenToTaps } from './listenToTaps';
import type { ApiLine, ApiMap, ApiPath, MapApi } from './MapApi';

/** The same path drawn once for each stroke. */
export class GoogleLine extends Observable implements IMapLine {
  private readonly m_path: ApiPath;
  private readonly m_lines: ApiLine[];

  constructor(
    private readonly m_api: MapApi,
    map: ApiMap,
    { strokes, arrows, zIndex = 0, holdsTaps }: LineOptions,
  ) {
    super();
    this.m_path = new m_api.MVCArray();
    const icon = arrows && {
      ...arrows,
      path: m_api.SymbolPath.FORWARD_CLOSED_ARROW,
      anchor: new m_api.Point(0, 0),
      fillOpacity: 1,
      rotation: 0.5,
      scale: 3,
      strokeOpacity: 1,
      strokeWeight: 1,
    };
    const icons = icon && [{ icon, offset: '10px', repeat: '50px', fixedRotation: false }];
    this.m_lines = strokes.map((stroke, index) => {
      const [isLowest, isHighest] = [index === 0, index === strokes.length - 1];
      return new m_api.Polyline({
        ...stroke,
        path: this.m_path,
        map,
        zIndex: zIndex - strokes.length + 1 + index,
        clickable: isLowest,
        icons: isHighest ? icons : undefined,
      });
    });
    listenToTaps(m_api, map, this.m_lines[0], this, holdsTaps);
  }

  setPath(places: readonly LatLng[], from = 0): void {
    while (this.m_path.getLength() > from) this.m_path.pop();
    for (const { lat, lng } of places) this.m_path.push(new this.m_api.LatLng(lat, lng));
  }

  setStrokes(strokes: readonly StrokeOptions[]): void {
    this.m_lines.forEach((line, index) => {
      line.setOptions(strokes[index]);
    });
  }

  remove(): void {
    for (const line of this.m_lines) line.setMap(null);
  }
}
