import type { IGeoObject } from '#core/geo/IGeoObject';
import type { IEditor } from '#core/utils/IEditor';
import type { IPoi } from './IPoi';

/** The edited copy of a place. */
export interface IPoiEditor extends IGeoObject, IEditor {
  getId(): string;
  setId(id: string): void;
  getIconId(): string | undefined;
  setIconId(iconId: string | undefined): void;
  getName(): string;
  setName(name: string): void;
  getType(): string | undefined;
  setType(type: string | undefined): void;
  getPoi(): IPoi;
}
