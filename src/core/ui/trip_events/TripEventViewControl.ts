import type { ITripEventView } from '#core/layers/trip_events/google/TripEventView';
import { Strings } from '#core/resources/Strings';
import type { BaseTripEvent } from '#core/scoring/BaseTripEvent';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import { writeFigure } from '#core/ui/common/more/writeFigure';
import { getMeasurementId } from '#core/utils/measurement/getMeasurementId';

/** The box at an event on the map: what it was, when, how fast and where. */
export class TripEventViewControl extends BaseUIControl {
  static {
    Classes.createClass(TripEventViewControl, 'core.ui.TripEventViewControl');
  }

  private m_view?: ITripEventView;

  override onCreated(): void {
    super.onCreated();
    // The event's icon takes taps as well.
    this.on('vclick', (event) => event.stopPropagation());
    this.ui('closeInfoButton')!.on('vclick', () => {
      this.setVisible(false);
      this.m_view?.focus();
    });
  }

  getView(): ITripEventView | undefined {
    return this.m_view;
  }

  setView(view: ITripEventView): void {
    if (view === this.m_view) return;
    this.m_view = view;
    this.fill(view);
  }

  private fill(view: ITripEventView): void {
    const event = view.getDataModel();
    const time = event.getTime();
    const write = (id: string, text?: string) => this.ui<Label>(id)!.setText(text ?? '');
    this.jq('iconTrip').attr('style', event.getTypeIcons()?.ui?.getStyle() ?? '');
    write('nameValue', event.getName());
    write('timeLabel', time ? writeTime(new Date(time * 1000)) : Strings.get('NO_DATA'));
    writeFigure(this.jq('speedLabel'), writeSpeed(event));
    event.getAddress().done((address) => {
      if (view === this.m_view) write('addressLabel', address.getFullAddress());
    });
  }
}

const writeTime = (time: Date): string =>
  ['DATE_FORMAT', 'TIME_FORMAT_SHORT'].map((id) => Strings.get(id, time)).join(' ');

/** Nothing for a vehicle that stood. */
function writeSpeed(event: BaseTripEvent): string {
  const speed = event.getSpeed();
  if (event.getType().includes('Idle')) return '';
  return speed === undefined
    ? Strings.get('NO_DATA')
    : Strings.get(`${getMeasurementId()}_FORMAT_SPEED`, speed);
}

export type ITripEventViewControl = TripEventViewControl;
