import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IGeoMap } from '#core/geo/maps/IGeoMap';
import type { UIHandler } from '#core/ui/common/IUIControl';
import type { IView } from './IView';

/** A group of views on one map. */
export interface ILayer<V extends IView = IView, M = unknown> {
  getId(): string;
  getName(): string;
  getMap(): IGeoMap | undefined;
  getVisible(): boolean;
  setVisible(visible: boolean): void;
  /** Where the views' records come from. */
  getManager(): M | undefined;
  setManager(manager?: M): void;
  getViews(): IHashTableCollection<V> | undefined;
  /** Resolved once the layer lies on its map. */
  checkCreated(): Outcome<[]>;
  on(events: string, handler: UIHandler): this;
  off(events: string, handler?: UIHandler): this;
  /** The same for events of the views. */
  onViews(events: string, data: unknown, handler: UIHandler): this;
  offViews(events: string, handler?: UIHandler): this;
  /** Selects or deselects all views but that of one record. */
  setIsAllSelected(selected: boolean, except?: object): void;
}
