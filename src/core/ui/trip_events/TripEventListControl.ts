import { CollectionView } from '#core/collections/CollectionView';
import type { ICollectionView } from '#core/collections/ICollectionView';
import type { ILayer } from '#core/layers/ILayer';
import type { ITripEventView } from '#core/layers/trip_events/google/TripEventView';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';

const byTime = (a: ITripEventView, b: ITripEventView): number =>
  a.getDataModel().getTime() - b.getDataModel().getTime();

/** What happened on a trip, the oldest first. What a tap on an event does is up to whoever shows the list. */
export class TripEventListControl extends BaseUIControl {
  static {
    Classes.createClass(TripEventListControl, 'core.ui.trip_events.TripEventListControl');
  }

  private m_layer?: ILayer<ITripEventView>;
  private m_view?: CollectionView<ITripEventView>;
  private m_initCollectionViewFunc = (view: ICollectionView<ITripEventView>): void => view.addSort(byTime);

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderEvent);
  }

  override remove(): void {
    super.remove();
    this.m_view?.dispose();
  }

  getLayer(): ILayer<ITripEventView> | undefined {
    return this.m_layer;
  }

  /** Lists the events that the layer shows, now and later. */
  setLayer(layer: ILayer<ITripEventView> | undefined): void {
    this.m_layer = layer;
    const last = this.m_view;
    const views = layer?.getViews();
    this.m_view = views && new CollectionView(views);
    if (this.m_view) this.m_initCollectionViewFunc(this.m_view);
    this.getList().setDataProvider(this.m_view);
    last?.dispose();
  }

  /** Lets somebody else choose and order the events, from the next layer on. */
  setInitCollectionViewFunc(init: (view: ICollectionView<ITripEventView>) => void): void {
    this.m_initCollectionViewFunc = init;
  }

  getList(): List<ITripEventView> {
    return this.ui<List<ITripEventView>>('listEvents')!;
  }
}

function renderEvent(view: ITripEventView, $row: JQuery): void {
  const event = view.getDataModel();
  const time = new Date(event.getTime() * 1000);
  $row.find('#icon').attr('style', event.getTypeIcons()?.ui?.getStyle() ?? '');
  $row.find('#name').text(event.getName());
  $row.find('#date').text(Strings.get('DATE_FORMAT', time));
  $row.find('#time').text(Strings.get('TIME_FORMAT_SHORT', time));
}

export type ITripEventListControl = TripEventListControl;
