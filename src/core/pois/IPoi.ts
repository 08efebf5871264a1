import type { IGeoObject } from '#core/geo/IGeoObject';
import type { IPoiEditor } from './IPoiEditor';

/** A place as the server tells of it; numbers come as texts. */
export interface PoiEntry {
  id: string;
  /** Elsewhere places can be left without a name, or without a position. */
  name?: string | null;
  point?: { lat: string; lng: string } | null;
  icon_id?: string;
  POItype?: string;
}

/** A place that the user has marked on his map. It changes by its editor, or when the places are loaded again. */
export interface IPoi extends IGeoObject {
  /** Empty as long as the server doesn't know the place. */
  getId(): string;
  getIconId(): string | undefined;
  getName(): string;
  /** Known to the server alone, which gets it back as it is. */
  getType(): string | undefined;
  getRawData(): PoiEntry | undefined;
  loadFromData(entry: PoiEntry): void;
  createEditor(): IPoiEditor;

  // For the editor alone, when the server has taken the place
  __setId(id: string): void;
  __setType(type: string | undefined): void;
  __setName(name: string): void;
  __setIconId(iconId: string | undefined): void;
}
