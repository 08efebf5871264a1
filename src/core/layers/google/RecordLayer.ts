import $ from 'jquery';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { glide } from '#core/geo/maps/glide';
import type { IGeoMap, IMapOverlay } from '#core/geo/maps/IGeoMap';
import { Clearing } from '#core/layers/Clearing';
import type { IView } from '#core/layers/IView';
import { keepInView } from '#core/layers/keepInView';
import { keepNamesApart } from '#core/layers/keepNamesApart';
import type { Point } from '#core/math/Point';
import { Classes } from '#core/system/Classes';
import { callLater } from '#core/ui/common/callLater';
import { BaseLayer, type LayerParams } from './BaseLayer';

/** What a view of a layer is made with. */
export interface RecordViewOptions<R> {
  id: string;
  dataModel: R;
  map?: IGeoMap;
  overlay?: IMapOverlay;
  layer: ViewsLayer;
  $placementContainer: JQuery;
}

/** What a view asks of its layer. */
export interface ViewsLayer {
  redraw(): void;
  takeRoom(pixel: Point): boolean;
  place(view: HTMLElement, pixel: Point | undefined, last?: Point): void;
}

/** A layer with one view for each record of its manager. A record keeps its view as long as it is there. */
export abstract class RecordLayer<R extends object, V extends IView, M>
  extends BaseLayer<V, M>
  implements ViewsLayer
{
  static {
    Classes.createClass(RecordLayer, 'core.layers.google.RecordLayer');
  }

  /** The elements of views that can't be seen. */
  private readonly m_store = $('<div hidden>').appendTo(this.m_$container)[0];
  private m_clearing?: Clearing;
  /** The way back of each view that has moved since it was drawn last. */
  private readonly m_moves = new Map<Element, Pick<Point, 'x' | 'y'>>();
  private readonly m_onRecordsChanged = () => this.updateViews();

  protected abstract getRecords(manager: M): IHashTableCollection<R>;
  protected abstract getRecordId(record: R): string;
  /** None for a record that can't be drawn. */
  protected abstract createView(options: RecordViewOptions<R>): V | null;

  override construct(options?: LayerParams<M>): void {
    super.construct(options);
    this.m_views.addItemsWatch(['setIsSelected'], () => this.showNames());
    // Who walks from mark to mark with the keyboard sees where he is.
    this.m_$container.on('focusin', ({ target }) => {
      if (target.matches(':focus-visible')) keepInView(target, this.m_map!, this.m_overlay!);
    });
  }

  override setVisible(visible: boolean): void {
    super.setVisible(visible);
    this.showNames();
  }

  /** Draws all views again, once however often it is asked for at a time. */
  redraw(): void {
    callLater(this, this.draw);
  }

  /** Whether a view that is being drawn is to be seen at a pixel. */
  takeRoom(pixel: Point): boolean {
    return this.m_clearing?.take(pixel) ?? true;
  }

  /**
   * Puts a view's element at a pixel. Without one it goes where the browser needs not look at it: hundreds that
   * nobody sees would still slow down each move of the map. One that has moved is seen on its way from the last one.
   */
  place(view: HTMLElement, pixel: Point | undefined, last?: Point): void {
    const parent = pixel ? this.m_$container[0] : this.m_store;
    if (view.parentElement !== parent) parent.append(view);
    if (pixel) Object.assign(view.style, { left: `${pixel.x}px`, top: `${pixel.y}px` });
    if (pixel && last) this.m_moves.set(view, { x: last.x - pixel.x, y: last.y - pixel.y });
  }

  /** Whether the map may be gliding along with a view, which would leave its place without a glide of its own. */
  protected isFollowed(_view: Element): boolean {
    return false;
  }

  protected override draw(isZooming = false): void {
    // To move a crowd in every frame takes a phone too long. It is back when the map stands.
    const isLeftOut = isZooming && Boolean(this.m_clearing?.getIsCrowded());
    this.m_$container[0].style.visibility = isLeftOut ? 'hidden' : '';
    if (isLeftOut) return;
    const [projection, views] = [this.m_overlay?.getProjection(), this.m_views.toArray()];
    this.m_clearing = projection && new Clearing(this.m_map!, projection, views.length);
    for (const view of views) view.draw();
    const isCrowded = Boolean(this.m_clearing?.getIsCrowded());
    this.m_$container.attr('data-crowded', String(isCrowded));
    for (const [view, way] of this.m_moves) if (!isCrowded || this.isFollowed(view)) glide(view, way);
    this.m_moves.clear();
    if (!isZooming) this.showNames();
  }

  protected override doInvalidateManager(manager: M | undefined, old: M | undefined): void {
    if (old) this.getRecords(old).offCBChange(this.m_onRecordsChanged);
    this.updateViews();
    if (manager) this.getRecords(manager).onCBChange(this.m_onRecordsChanged);
  }

  /** Together with those of the other layers, which lie on the same plane. */
  private showNames(): void {
    const plane = this.m_$container[0].parentElement;
    if (plane) callLater(plane, keepNamesApart);
  }

  private updateViews(): void {
    const records = new Set(this.m_manager && this.getRecords(this.m_manager).toArray());
    const known = new Map(this.m_views.toArray().map((view) => [view.getDataModel(), view]));
    changeAtOnce(this.m_views, () => {
      this.m_views.filterItems((view, id) => {
        const record = view.getDataModel() as R;
        // A new record has got another id when it was saved.
        if (records.has(record)) return id === this.getRecordId(record);
        this.onViewRemove(view);
        return false;
      });
      for (const record of records) this.showRecord(record, known.get(record));
    });
    this.draw();
  }

  private showRecord(dataModel: R, known?: V): void {
    const id = this.getRecordId(dataModel);
    if (this.m_views.getItem(id)) return;
    const place = { map: this.m_map, overlay: this.m_overlay, $placementContainer: this.m_$container };
    const view = known ?? this.createView({ id, dataModel, layer: this, ...place });
    if (!view) return;
    if (known) view.setId(id);
    else this.onViewAdded(view);
    this.m_views.addItem(id, view);
  }
}
