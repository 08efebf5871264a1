import type { IGeoMap, IMapOverlay } from '#core/geo/maps/IGeoMap';
import type { BaseLayer } from '#core/layers/google/BaseLayer';
import type { BaseTripEvent } from '#core/scoring/BaseTripEvent';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { TripEventView } from './TripEventView';

export interface TripEventViewOptions {
  id: string;
  /** The event. */
  dataModel: BaseTripEvent;
  map?: IGeoMap;
  overlay?: IMapOverlay;
  layer: BaseLayer<TripEventView>;
  $placementContainer: JQuery;
}

/** Makes the views of a trip's events. */
export class TripEventViewFactory {
  static {
    Classes.createClass(TripEventViewFactory, 'core.layers.trip_events.google.TripEventViewFactory');
  }

  static createInstance(options: TripEventViewOptions): TripEventView {
    return create(TripEventView, { ...options });
  }
}
