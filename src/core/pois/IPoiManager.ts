import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IGeoObject } from '#core/geo/IGeoObject';
import type { IEditor } from '#core/utils/IEditor';

declare module '#core/application/IApplication' {
  interface IApplication {
    /** Only where the deployment offers places. */
    getPoiManager?(): IPoiManager;
  }
}

/** A place that the user has marked on his map. */
export interface IPoi extends IGeoObject {
  getName(): string;
  createEditor(): IPoiEditor;
}

export interface IPoiEditor extends IGeoObject, IEditor {
  setName(name: string): void;
}

export interface IPoiManager {
  getCollection(): IHashTableCollection<IPoi>;
  /** Makes a place, which is kept once it is added. */
  createPoi(): IPoi;
  addPoi(editor: IPoiEditor): Outcome<[IPoi]>;
}
