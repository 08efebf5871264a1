import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { RecordLayer, type RecordViewOptions } from '#core/layers/google/RecordLayer';
import type { ITripEventLayer } from '#core/layers/trip_events/ITripEventLayer';
import { Strings } from '#core/resources/Strings';
import type { BaseTripEvent } from '#core/scoring/BaseTripEvent';
import { Classes } from '#core/system/Classes';
import type { TripEventView } from './TripEventView';
import { TripEventViewFactory } from './TripEventViewFactory';

/** A trip, as far as its events are concerned. */
interface Trip {
  getTripEvents(): IHashTableCollection<BaseTripEvent>;
}

/** The events of one trip, as icons on the map. */
export class TripEventLayer
  extends RecordLayer<BaseTripEvent, TripEventView, Trip>
  implements ITripEventLayer
{
  static {
    Classes.createClass(TripEventLayer, 'core.layers.trip_events.google.TripEventLayer');
  }

  getName(): string {
    return Strings.get('TRIPS');
  }

  protected getRecords(trip: Trip): IHashTableCollection<BaseTripEvent> {
    return trip.getTripEvents();
  }

  protected getRecordId(event: BaseTripEvent): string {
    return event.getId();
  }

  protected createView(options: RecordViewOptions<BaseTripEvent>): TripEventView {
    return TripEventViewFactory.createInstance(options);
  }
}
