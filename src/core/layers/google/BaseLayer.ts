import $ from 'jquery';
import { Deferred, type Outcome } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { ItemCall } from '#core/collections/IWatchableCollectionView';
import type { IGeoMap, IMapOverlay } from '#core/geo/maps/IGeoMap';
import { WatchHelper } from '#core/helpers/WatchHelper';
import type { ILayer } from '#core/layers/ILayer';
import type { IView } from '#core/layers/IView';
import { Classes } from '#core/system/Classes';
import type { UIHandler } from '#core/ui/common/IUIControl';

/** The elements of a layer that are views: the names of their classes end so. */
const VIEWS = '[data-class$="View"]';

export interface LayerParams<M> {
  id?: string;
  map?: IGeoMap;
  manager?: M;
  visible?: boolean;
}

/**
 * Views on a plane of the map, made from the records of a manager. One of them is selected at a time, and one
 * is edited.
 */
export abstract class BaseLayer<V extends IView = IView, M = unknown> implements ILayer<V, M> {
  static {
    Classes.createClass(BaseLayer, 'core.layers.google.BaseLayer');
  }

  protected m_id = '';
  protected m_map?: IGeoMap;
  protected m_manager?: M;
  protected m_visible = true;
  protected m_overlay?: IMapOverlay;
  protected readonly m_views = new HashTableCollection<V>();
  protected readonly m_$container = $('<div class="halvern-Map-Layer">');
  private readonly m_dfdCreated = new Deferred<[]>();
  private m_isAllEditingAvailable = true;
  private readonly m_onEditing = () => this.invalidateIsAllEditingAvailable();

  construct(options?: LayerParams<M>): void {
    Classes.addMembers(this, options);
    this.m_dfdCreated.done(() => this.onCreated());
    this.m_views.addItemsWatch(['setIsSelected'], (calls) => this.onViewsSelected(calls));
  }

  abstract getName(): string;

  /** Puts the layer on its map, as soon as all that it needs is there. */
  setParams(params: LayerParams<M>): void {
    Classes.addMembers(this, params);
    if (!this.doSetParams()) return;
    this.m_overlay = this.m_map!.createOverlay({
      onAdd: (pane) => this.onAdd(pane),
      onRemove: () => this.m_$container.detach(),
      draw: (isZooming) => this.onDraw(isZooming),
    });
    this.m_overlay.setAttached(true);
  }

  getId(): string {
    return this.m_id;
  }

  getMap(): IGeoMap | undefined {
    return this.m_map;
  }

  getVisible(): boolean {
    return this.m_visible;
  }

  setVisible(visible: boolean): void {
    this.m_visible = visible;
    this.m_$container.css('display', visible ? 'block' : 'none');
  }

  getManager(): M | undefined {
    return this.m_manager;
  }

  /** None leaves the layer empty. */
  setManager(manager?: M): void {
    if (manager !== this.m_manager) this.invalidateManager(manager, this.m_manager);
  }

  getViews(): HashTableCollection<V> {
    return this.m_views;
  }

  checkCreated(): Outcome<[]> {
    return this.m_dfdCreated.promise();
  }

  /** Takes the layer off its map, or puts it back. */
  toggleDOM(): void {
    this.m_overlay?.setAttached(!this.m_overlay.getAttached());
  }

  on(events: string, handler: UIHandler): this {
    this.m_$container.on(events, handler);
    return this;
  }

  off(events: string, handler?: UIHandler): this {
    if (handler) this.m_$container.off(events, handler);
    else this.m_$container.off(events);
    return this;
  }

  onViews(events: string, data: unknown, handler: UIHandler): this {
    this.m_$container.on(events, VIEWS, data, handler);
    return this;
  }

  offViews(events: string, handler?: UIHandler): this {
    if (handler) this.m_$container.off(events, VIEWS, handler);
    else this.m_$container.off(events, VIEWS);
    return this;
  }

  setIsAllSelected(selected: boolean, except?: object): void {
    changeAtOnce(this.m_views, () => {
      this.m_views.forEach((view) => {
        if (!except || view.getDataModel() !== except) view.setIsSelected(selected);
      });
    });
  }

  /** Whether no view is edited but perhaps this one. */
  getIsAllEditingAvailable(exceptView?: V): boolean {
    return this.m_views.toArray().every((view) => view === exceptView || !view.getIsEditing());
  }

  /** Lets views be edited, or none but the one that is. */
  setIsAllEditingAvailable(available: boolean, exceptView?: V): void {
    this.m_isAllEditingAvailable = available;
    this.m_views.forEach((view) => {
      const isAvailable = available || view.getIsEditing();
      if (view !== exceptView && isAvailable !== view.getIsEditingAvailable())
        view.setIsEditingAvailable(isAvailable);
    });
  }

  protected doSetParams(): boolean {
    return Boolean(this.m_map && this.m_manager);
  }

  protected onAdd(pane: Element): void {
    pane.append(this.m_$container[0]);
  }

  /** Runs whenever places have other pixels than before. */
  protected draw(_isZooming?: boolean): void {}

  protected doInvalidateManager(_manager: M | undefined, _old: M | undefined): void {}

  /** To be called for each view that can be edited. */
  protected onViewAdded(view: V): void {
    if (view.getIsEditing()) this.setIsAllEditingAvailable(false, view);
    WatchHelper.addWatch<IView>('getIsEditing', view, this.m_onEditing);
  }

  protected onViewRemove(view: V): void {
    WatchHelper.removeWatch<IView>('getIsEditing', view, this.m_onEditing);
    view.setIsSelected(false);
    view.remove();
    this.invalidateIsAllEditingAvailable(view);
  }

  private onCreated(): void {
    this.invalidateManager(this.m_manager, undefined);
    this.setVisible(this.m_visible);
  }

  /** A map on a hidden page can't place anything yet. */
  private onDraw(isZooming?: boolean): void {
    if (this.m_overlay?.getProjection()) this.m_dfdCreated.resolve();
    this.draw(isZooming);
  }

  private invalidateManager(manager: M | undefined, old: M | undefined): void {
    this.m_manager = manager;
    for (const view of this.m_views.toArray()) this.onViewRemove(view);
    this.m_views.removeAllItems();
    this.doInvalidateManager(manager, old);
  }

  private invalidateIsAllEditingAvailable(removed?: V): void {
    const isAvailable = this.getIsAllEditingAvailable(removed);
    if (isAvailable !== this.m_isAllEditingAvailable) this.setIsAllEditingAvailable(isAvailable, removed);
  }

  /** The view that was selected last leaves no other selected. */
  private onViewsSelected(calls: ItemCall<V>[]): void {
    const selected = calls.map(({ currentTarget }) => currentTarget).find((view) => view.getIsSelected());
    if (!selected) return;
    this.m_views.forEach((view) => {
      if (view !== selected) view.setIsSelected(false);
    });
  }
}
