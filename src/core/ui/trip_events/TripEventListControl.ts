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

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderEvent);
  }

  getLayer(): ILayer<ITripEventView> | undefined {
    return this.m_layer;
  }

  /** Lists the events that the layer shows, now and later. */
  setLayer(layer: ILayer<ITripEventView> | undefined): void {
    this.m_layer = layer;
    this.getList().setDataProvider(layer?.getViews(), { sort: byTime });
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
