import type { IGeoObject } from '#core/geo/IGeoObject';
import type { GeoPoint } from '#core/math/GeoPoint';
import type { Listed } from '#core/utils/toList';
import type { IZoneEditor } from './IZoneEditor';

/** A zone as the server tells of it; numbers come as texts. */
export interface ZoneEntry {
  id: string;
  /** Elsewhere zones can be left without a name. */
  name?: string | null;
  shape: string;
  /** 0xRRGGBB, as a decimal number. */
  color: string;
  point?: Listed<{ lat: string; lng: string }>;
}

/** An area that the user has drawn on his map. It changes by its editor, or when the zones are loaded again. */
export interface IZone extends IGeoObject {
  /** That of a zone which the server doesn't know yet is a negative number. */
  getId(): string;
  /** The corners of the outline, which leads from the last one back to the first. */
  getPoints(): GeoPoint[];
  getType(): string;
  getName(): string;
  /** Such as "#0093d7". */
  getColor(): string;
  isTemporary(): boolean;
  createEditor(): IZoneEditor;
  loadFromData(entry: ZoneEntry): void;

  // For the editor alone, when the server has taken the zone
  __setId(id: string): void;
  __setName(name: string): void;
  __setColor(color: string): void;
  __setPoints(points: GeoPoint[]): void;
}
