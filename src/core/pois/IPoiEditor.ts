import type { IGeoObject } from '#core/geo/IGeoObject';
import type { IEditor } from '#core/utils/IEditor';
import type { Fields } from '#core/utils/WithFields';
import type { IPoi } from './IPoi';

export interface PoiFields {
  id: string;
  type: string | undefined;
  name: string;
  iconId: string | undefined;
}

/** The edited copy of a place. */
export interface IPoiEditor extends IGeoObject, IEditor, Fields<PoiFields, 'set'> {
  getPoi(): IPoi;
}
