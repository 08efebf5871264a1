import type { IGeoMap, IMapOverlay } from '#core/geo/maps/IGeoMap';
import type { BaseLayer } from '#core/layers/google/BaseLayer';
import type { IView } from '#core/layers/IView';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { type Constructable, create } from '#core/system/create';

export interface TripEventViewOptions {
  id: string;
  /** The event. */
  dataModel: object;
  map?: IGeoMap;
  overlay?: IMapOverlay;
  layer: BaseLayer;
  $placementContainer: JQuery;
}

interface TripEventView extends IView, Constructable {
  construct(options: TripEventViewOptions): void;
}

/** Makes the views of a trip's events. */
export class TripEventViewFactory {
  static {
    Classes.createClass(TripEventViewFactory, 'core.layers.trip_events.google.TripEventViewFactory');
  }

  static createInstance(options: TripEventViewOptions): IView | undefined {
    const type = appDomain.getClass('core.layers.trip_events.google.TripEventView');
    return type ? create(type as new () => TripEventView, options) : undefined;
  }
}
