import type { IGeoObject } from '#core/geo/IGeoObject';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { IEditor } from '#core/utils/IEditor';

/** The edited copy of a zone. Whoever moves its position moves all of its corners. */
export interface IZoneEditor extends IGeoObject, IEditor {
  getId(): string;
  setId(id: string): void;
  getPoints(): GeoPoint[];
  setPoints(points: GeoPoint[]): void;
  getName(): string;
  setName(name: string): void;
  getColor(): string;
  setColor(color: string): void;
  getType(): string;
}
