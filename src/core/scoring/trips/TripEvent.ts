import { BaseTripEvent, type TripEventEntry } from '#core/scoring/BaseTripEvent';
import { Classes } from '#core/system/Classes';

/** An event as the scoring service tells it: without a level. */
export interface OldTripEventEntry extends Pick<TripEventEntry, 'speed' | 'lon' | 'lat' | 'time'> {
  event: string;
}

/** An event of a trip from the scoring service. */
export class TripEvent extends BaseTripEvent {
  static {
    Classes.createClass(TripEvent, 'core.scoring.trips.TripEvent');
  }

  loadFromData({ event, speed, lon, lat, time }: OldTripEventEntry): void {
    this.setEntry({ trip_event: event, speed, lon, lat, time });
  }
}

export type ITripEvent = TripEvent;
