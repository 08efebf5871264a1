import type { IGeoObject } from '#core/geo/IGeoObject';
import type { CommitResult, IEditor } from '#core/utils/IEditor';

/** What a record must have so that a view can edit it. */
export interface Editable {
  createEditor(): IEditor;
}

/**
 * Something on the map that stands for a record. On its element it tells of "selected", "beginEditing" and
 * "endEditing".
 */
export interface IView<M = unknown> extends IGeoObject {
  getId(): string | undefined;
  setId(id: string): void;
  getIsEditing(): boolean;
  /** Whether editing may start: only one view of a layer is edited at a time. */
  getIsEditingAvailable(): boolean;
  setIsEditingAvailable(available: boolean): void;
  /** How the last attempt to save ended; none since editing began. */
  getLastCommitResult(): CommitResult | undefined;
  getIsRemoved(): boolean;
  getIsSelected(): boolean;
  setIsSelected(selected: boolean): void;
  /** The open editor of the record, or a new one. */
  getDataModelEditor(isNew?: boolean): IEditor;
  getDataModel(): M | undefined;
  setDataModel(model: M | undefined): void;
  /** Puts the view where it belongs. */
  invalidatePos(): void;
  draw(): void;
  remove(): void;
}
