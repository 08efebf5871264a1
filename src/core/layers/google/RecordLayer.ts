import { changeAtOnce } from '#core/collections/changeAtOnce';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { IGeoMap, IMapOverlay } from '#core/geo/maps/IGeoMap';
import type { IView } from '#core/layers/IView';
import { Classes } from '#core/system/Classes';
import { BaseLayer } from './BaseLayer';

/** What a view of a layer is made with. */
export interface RecordViewOptions<R> {
  id: string;
  dataModel: R;
  map?: IGeoMap;
  overlay?: IMapOverlay;
  layer: unknown;
  $placementContainer: JQuery;
}

/** A layer with one view for each record of its manager. A record keeps its view as long as it is there. */
export abstract class RecordLayer<R extends object, V extends IView, M> extends BaseLayer<V, M> {
  static {
    Classes.createClass(RecordLayer, 'core.layers.google.RecordLayer');
  }

  private readonly m_onRecordsChanged = () => this.updateViews();

  protected abstract getRecords(manager: M): IHashTableCollection<R>;
  protected abstract getRecordId(record: R): string;
  /** None for a record that can't be drawn. */
  protected abstract createView(options: RecordViewOptions<R>): V | null;

  protected override draw(): void {
    for (const view of this.m_views.toArray()) view.draw();
  }

  protected override doInvalidateManager(manager: M | undefined, old: M | undefined): void {
    if (old) this.getRecords(old).offCBChange(this.m_onRecordsChanged);
    this.updateViews();
    if (manager) this.getRecords(manager).onCBChange(this.m_onRecordsChanged);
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
