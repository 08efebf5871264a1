import type { Outcome } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { PageLoads } from '#core/net/PageLoads';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { BaseTripEvent } from '#core/scoring/BaseTripEvent';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { HashTable } from '#core/system/HashTable';
import { whileSelected } from '#core/trackers/whileSelected';
import { beginOfDay, beginOfMonth } from '#core/utils/calendar';
import { type Listed, toList } from '#core/utils/toList';
import { withGetters } from '#core/utils/withGetters';
import type { BaseScoreDetails } from './BaseScoreDetails';
import type { TripEntry } from './readTrip';
import { sumUpTrips, type TripSum, type TripSums } from './sumUpTrips';

type AnyTrip = BaseScoreDetails<BaseTripEvent>;

/** A score in a reply. Times are in seconds, distances in kilometres. */
export interface ScoreEntry {
  mileage?: number;
  total_scoring?: number;
  total_color?: string;
  dynamics?: number;
  crashes?: number;
  trips_count?: number;
  last_scoring?: number;
  last_color?: string;
  color_30days?: string;
  color_20trips?: string;
  trips_30days?: number;
  mileage_30days?: number;
  avg_speed?: number;
  on_move?: number;
  parked?: number;
  idling?: number;
  trips?: Listed<TripEntry>;
}

interface Summary extends Omit<ScoreEntry, 'trips'> {
  averageDuration?: number;
}

const GETTERS = {
  getMileage: 'mileage',
  getTotalScore: 'total_scoring',
  getTotalScoreColor: 'total_color',
  getDynamics: 'dynamics',
  getCrashes: 'crashes',
  getTripsCount: 'trips_count',
  getLastScore: 'last_scoring',
  getLastScoreColor: 'last_color',
  getLast30DaysColor: 'color_30days',
  getLast20TripsColor: 'color_20trips',
  getTrips30Days: 'trips_30days',
  getMileage30Days: 'mileage_30days',
  getAvgSpeedTotal: 'avg_speed',
  getMovementTotalTime: 'on_move',
  getParkedTotalTime: 'parked',
  getIdlingTotalTime: 'idling',
  getAvgTripDuration: 'averageDuration',
} as const;

const NOTHING: Summary = {
  total_scoring: 0,
  trips_count: 0,
  last_scoring: 0,
  trips_30days: 0,
  mileage_30days: 0,
};

/** A score with the trips that it comes from: the newest first, loaded page by page. */
export abstract class BaseScore<Trip extends AnyTrip> extends withGetters(NOTHING, GETTERS) {
  static {
    Classes.createClass(BaseScore, 'core.scoring.crm.BaseScore');
  }

  private readonly m_details = new HashTableCollection<Trip>();
  /** All that were loaded: one that its user looks at stays the same when the list begins anew. */
  private readonly m_known = new HashTable<Trip>();
  private readonly m_pages = new PageLoads();
  protected m_limit = 0;
  private m_days: TripSums = new Map();
  private m_months: TripSums = new Map();

  getDetails(): HashTableCollection<Trip> {
    return this.m_details;
  }

  clearDetails(): void {
    this.changeDetails(() => this.m_details.removeAllItems());
  }

  removeTrip(trip: Trip): void {
    this.changeDetails(() => this.m_details.removeItem(trip.getId()));
  }

  /** Forgets what another vehicle, or another driver, has left. */
  clear(): void {
    this.m_entry = NOTHING;
    this.m_known.removeAllItems();
    this.clearDetails();
  }

  /** What the trips of a day come to, as far as they are loaded. */
  getDayDetails(date: Date): TripSum | undefined {
    return this.m_days.get(beginOfDay(date).getTime());
  }

  getMonthDetails(date: Date): TripSum | undefined {
    return this.m_months.get(beginOfMonth(date).getTime());
  }

  protected abstract makeTrip(): Trip;

  /** Adds the trips of a page, or with `clear` begins the list anew with them. */
  protected loadPage<Reply>(
    clear: boolean,
    request: () => Outcome<[Reply, ...unknown[]], RequestFailure>,
    take: (reply: Reply) => void,
  ): Outcome<[], RequestFailure> {
    const takePage = (reply: Reply) =>
      this.changeDetails(() => {
        if (clear) this.clearDetails();
        take(reply);
      });
    return this.m_pages.load(clear, () => whileSelected(request()), takePage);
  }

  loadFromData({ trips, ...summary }: ScoreEntry): void {
    const { on_move, trips_count } = summary;
    const { averageDuration } = this.m_entry;
    this.m_entry = {
      ...summary,
      averageDuration: on_move && trips_count ? on_move / trips_count : averageDuration,
    };
    this.changeDetails(() => this.onDetailsLoaded({ trips }));
    this.m_limit = this.m_details.getLength();
  }

  protected onDetailsLoaded({ trips }: ScoreEntry): void {
    const entries = toList(trips);
    updateRecords(this.m_details, entries, {
      getKey: ({ id }) => id,
      make: (index) => getOrAdd(this.m_known, entries[index].id, () => this.makeTrip()),
      append: true,
    });
  }

  /** Whoever hears of the change finds the sums up to date. */
  private changeDetails(change: () => void): void {
    changeAtOnce(this.m_details, () => {
      change();
      const { days, months } = sumUpTrips(this.m_details.toArray());
      this.m_days = days;
      this.m_months = months;
    });
  }
}

/** The limit of a page that shall hold every trip. */
export const ALL = 10_000;
