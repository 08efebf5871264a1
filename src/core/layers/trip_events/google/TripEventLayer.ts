import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { BaseLayer } from '#core/layers/google/BaseLayer';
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
export class TripEventLayer extends BaseLayer<TripEventView, Trip> implements ITripEventLayer {
  static {
    Classes.createClass(TripEventLayer, 'core.layers.trip_events.google.TripEventLayer');
  }

  private readonly m_onEventsChanged = () => this.updateViews();

  getName(): string {
    return Strings.get('TRIPS');
  }

  protected override draw(): void {
    for (const view of this.m_views.toArray()) view.draw();
  }

  protected override doInvalidateManager(trip: Trip | undefined, old: Trip | undefined): void {
    old?.getTripEvents().offCBChange(this.m_onEventsChanged);
    this.updateViews();
    trip?.getTripEvents().onCBChange(this.m_onEventsChanged);
  }

  /** Each event keeps its view as long as it is there. */
  private updateViews(): void {
    const ids: string[] = [];
    this.m_views.beginChange();
    this.m_manager?.getTripEvents().forEach((event) => {
      const id = event.getId();
      ids.push(id);
      if (!this.m_views.getItem(id)) this.m_views.addItem(id, this.createView(id, event));
    });
    this.m_views.leaveItems(ids, (view) => this.onViewRemove(view));
    this.m_views.endChange();
    this.draw();
  }

  private createView(id: string, dataModel: BaseTripEvent): TripEventView {
    return TripEventViewFactory.createInstance({
      id,
      dataModel,
      map: this.m_map,
      overlay: this.m_overlay,
      layer: this,
      $placementContainer: this.m_$container,
    });
  }
}
