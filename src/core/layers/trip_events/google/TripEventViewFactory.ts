import type { RecordViewOptions } from '#core/layers/google/RecordLayer';
import type { BaseTripEvent } from '#core/scoring/BaseTripEvent';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { TripEventView } from './TripEventView';

/** Makes the views of a trip's events. */
export class TripEventViewFactory {
  static {
    Classes.createClass(TripEventViewFactory, 'core.layers.trip_events.google.TripEventViewFactory');
  }

  static createInstance(options: RecordViewOptions<BaseTripEvent>): TripEventView {
    return create(TripEventView, { ...options });
  }
}
