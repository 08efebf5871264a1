import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { BaseLayer } from '#core/layers/google/BaseLayer';
import type { IView } from '#core/layers/IView';
import type { ITripEventLayer } from '#core/layers/trip_events/ITripEventLayer';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { TripEventViewFactory } from './TripEventViewFactory';

/** A trip, as far as its events are concerned. */
interface Trip {
  getTripEvents(): IHashTableCollection<{ getId(): string }>;
}

/** The events of one trip, as icons on the map. */
export class TripEventLayer extends BaseLayer<IView, Trip> implements ITripEventLayer {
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
      const view = this.m_views.getItem(id) ? undefined : this.createView(id, event);
      if (view) this.m_views.addItem(id, view);
    });
    this.m_views.leaveItems(ids, (view) => this.onViewRemove(view));
    this.m_views.endChange();
    this.draw();
  }

  private createView(id: string, dataModel: object): IView | undefined {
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
