import type { ScoreEntry } from '#core/scoring/crm/BaseScore';
import type { TripEntry } from '#core/scoring/crm/readTrip';
import { type Listed, toList } from '#core/utils/toList';
import type { ScoringEvents } from './countScoringEvents';
import type { OldTripEventEntry } from './TripEvent';

/** How a trip was judged. */
export interface TripScore {
  acc_score?: number;
  drg_score?: number;
  side_score?: number;
  speed_score?: number;
  mileage_score?: number;
  scoring_events?: ScoringEvents;
}

/** A trip of the scoring service, in the form that all trips have. */
export interface ScoredTripEntry extends TripEntry {
  avg_speed?: number;
  scoring?: TripScore;
  happened?: OldTripEventEntry[];
}

interface OldTripEntry {
  id: string | number;
  name?: string;
  trip_type?: string | number;
  /** In seconds since 1970. */
  time_start: number;
  time_end: number;
  /** In km/h. */
  max_speed?: number;
  avg_speed?: number;
  /** In kilometres. */
  mileage?: number;
  /** In minutes. */
  duration?: number;
  start_point?: { lon: number; lat: number };
  end_point?: { lon: number; lat: number };
  scoring?: TripScore;
  trip_events?: Listed<OldTripEventEntry>;
}

/** A score of the scoring service, whose trips look unlike those of the others. */
export interface OldScoreEntry extends Omit<ScoreEntry, 'trips'> {
  trips?: Listed<OldTripEntry>;
}

export const readScore = ({ trips, ...summary }: OldScoreEntry): ScoreEntry => ({
  ...summary,
  trips: toList(trips).map(readTrip),
});

function readTrip({ id, name, start_point, end_point, trip_events, ...trip }: OldTripEntry): ScoredTripEntry {
  const { time_start, time_end, mileage = 0, duration = 0 } = trip;
  return {
    ...trip,
    // A trip that is split or joined keeps its number there, but is another one.
    id: `${1000 * time_start}_${1000 * time_end}`,
    trip_id: id,
    comment: name,
    position_start: start_point ?? {},
    position_end: end_point ?? {},
    mileage: 1000 * mileage,
    duration: 60 * duration,
    happened: toList(trip_events),
  };
}
