import { type Outcome, resolved } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import type { ListRow } from '#core/ui/common/ListRow';
import { stopEvent } from '#core/ui/common/touch';
import type { GoogleStaticMapControl } from '#core/ui/map/GoogleStaticMapControl';
import type { TripScoringControl } from '#core/ui/scoring/TripScoringControl';
import { TrackerPage } from '#products/corvane/ui/trackers/TrackerPage';
import { renderTrip } from './renderTrip';
import type { ITripScoringDetails } from './TripScoringDetails';

const TRIP_PAGE = 'tripScoringDetailsPage';

/** The screen with the score of driving. A trip that is tapped shows where it went; a tap there opens it. */
export class TripScoring extends TrackerPage<TripScoringControl> {
  static {
    Classes.createClass(TripScoring, 'products.corvane.ui.TripScoring');
  }

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((trip, $row, isFirst) => {
      const row = $row.iui<ListRow<ScoreDetailsCrm>>()!;
      if (isFirst) this.bindMap(row);
      renderTrip(trip, $row);
      this.showMap(trip, row);
    });
    // The map may have opened below the edge of the screen.
    list.addCBSelectedItem(() => {
      const row = list.getRow(list.getSelectedIndex());
      row?.jq('map')[0].scrollIntoView({ block: 'nearest' });
    });
  }

  /** Who comes back from a trip finds the list where he left it. */
  override doActivate(move: PageMove): Outcome {
    const isReturn = this.isReturn(move) || move.prevPage?.getId() === TRIP_PAGE;
    if (isReturn && this.getControl().reopen()) return resolved();
    this.getList().setSelectedItem(undefined);
    return super.doActivate(move);
  }

  protected override getControl(): TripScoringControl {
    return this.ui<TripScoringControl>('tripScoring')!;
  }

  private getList(): List<ScoreDetailsCrm> {
    return this.getControl().ui<List<ScoreDetailsCrm>>('list')!;
  }

  private showMap(trip: ScoreDetailsCrm, row: ListRow<ScoreDetailsCrm>): void {
    const map = row.ui<GoogleStaticMapControl>('map')!;
    const isOpen = row.getSelected();
    row.jq('trip').attr('aria-expanded', `${isOpen}`);
    map.setVisible(isOpen);
    if (isOpen) map.showMarkers(trip.getMarkers());
  }

  /** A tap on the map is none on the row, which would close it. */
  private bindMap(row: ListRow<ScoreDetailsCrm>): void {
    const map = row.ui('map')!;
    map.get$Dom().attr('aria-label', Strings.get('TRIP_DETAILS'));
    map.on('vmousedown', stopEvent);
    map.on('vclick', (event) => {
      stopEvent(event);
      this.openTrip(row.getData()!);
    });
  }

  private openTrip(trip: ScoreDetailsCrm): void {
    this.leadTo<ITripScoringDetails>(TRIP_PAGE, (page) => page.setScoringDetails(trip));
  }
}

export type ITripScoring = TripScoring;
