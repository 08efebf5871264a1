import { type Listed, toList } from '#core/utils/toList';

/** The circumstances whose shares of the distance and of the trips are told, as the service names them. */
const CATEGORIES = [
  'business_day',
  'business_hours',
  'off_business_hours',
  'night',
  'daylight',
  'holiday',
  'overspeed',
  'morning_jam',
  'evening_jam',
] as const;

type Shares<Of extends string> = Record<`${Of}_${(typeof CATEGORIES)[number]}`, number>;

interface ShareEntry {
  category: string;
  percent: number;
}

interface GroupEntry {
  name: string;
  score_value: number;
  impact: number;
}

interface ScoreParameter {
  name: string;
  value: number;
}

/** What was judged: how well, and how much it takes from the total score. */
export interface ScoreGroup {
  name: string;
  scoreValue: number;
  impact: number;
  /** Its score out of what was to be had. */
  percentValue: number;
}

export interface Advise {
  /** The score parameter that it is about, where the service tells it. */
  name?: string;
  comment: string;
  impact: number;
}

/** How a vehicle was driven, in a reply of the scoring service. */
export interface DrivingEntry {
  /** Metres. */
  mileage?: number;
  trips?: number;
  /** Seconds. */
  duration?: number;
  score_report?: {
    total_score?: number;
    score_groups?: Listed<GroupEntry>;
    advises?: Listed<Advise>;
    score_parameters?: Listed<ScoreParameter>;
  };
  scoring_events?: Listed<{ name?: string; quantity?: number | string }>;
  mileage_percents?: Listed<ShareEntry>;
  trips_percent?: Listed<ShareEntry>;
}

/** From so many kilometres on, fast driving counts as a habit. */
const MUCH = 15;
const FAST = ['speed3_km', 'speed4_km'];

/** The getters of every record of driving. */
export const DRIVING_GETTERS = {
  getTotalScore: 'totalScore',
  getTripsCount: 'trips',
  getDuration: 'duration',
  getMileage: 'mileage',
  getScoreGroup: 'scoreGroups',
  getMaxImpactScore: 'maxImpactScore',
  getAdviseGroup: 'advises',
  getMaxImpactAdvise: 'maxImpactAdvise',
  getAccScoreCount: 'accCount',
  getDrgScoreCount: 'drgCount',
  getSideScoreCount: 'sideCount',
  getSpeedScoreCount: 'speedCount',
  getIsHasLargeAcc: 'isHasLargeAcc',
  getCountryRoadKm: 'countryRoadKm',
  getInCity: 'inCity',
  getBusinessDay: 'mileage_business_day',
  getNight: 'mileage_night',
  getDaylight: 'mileage_daylight',
  getMorningJam: 'mileage_morning_jam',
  getEveningJam: 'mileage_evening_jam',
  getTripsBusinessDays: 'trips_business_day',
  getTripsBusinessHours: 'trips_business_hours',
  getTripsOffBusinessHours: 'trips_off_business_hours',
  getTripsNight: 'trips_night',
  getTripsDaylight: 'trips_daylight',
  getTripsHolidays: 'trips_holiday',
  getTripsOverspeed: 'trips_overspeed',
} as const;

export function readDriving(entry: DrivingEntry) {
  const { mileage, trips, duration, score_report = {}, scoring_events } = entry;
  const events = toList(scoring_events);
  const count = (kind: string): number =>
    events.reduce((sum, { name, quantity }) => sum + (name?.includes(kind) ? Number(quantity) || 0 : 0), 0);

  const scoreGroups = toList(score_report.score_groups).map(readGroup);
  const advises = toList(score_report.advises);
  const [weightiest] = [...scoreGroups].sort((a, b) => b.impact - a.impact);
  // Of groups that weigh the same the first one counts, of advises the last.
  const advise = [...advises].sort((a, b) => a.impact - b.impact).at(-1);
  const best = advise && advise.impact >= 0 ? advise : undefined;
  const parameters = toList(score_report.score_parameters);
  const countryRoadKm = parameters.findLast(({ name }) => name === 'country_road_km')?.value ?? 0;

  return {
    mileage,
    trips,
    duration,
    totalScore: score_report.total_score,
    scoreGroups,
    maxImpactScore: weightiest && weightiest.impact > 0 ? weightiest : undefined,
    advises,
    maxImpactAdvise: best?.comment,
    worstParameter: parameters.findLast(({ name }) => name === best?.name),
    accCount: count('acc'),
    drgCount: count('drg'),
    sideCount: count('side'),
    speedCount: count('speed'),
    isHasLargeAcc: parameters.some(({ name, value }) => FAST.includes(name) && value >= MUCH),
    countryRoadKm,
    /** Per cent of the distance. */
    inCity: mileage ? (100 * (mileage - 1000 * countryRoadKm)) / mileage : 0,
    ...readShares('mileage', entry.mileage_percents),
    ...readShares('trips', entry.trips_percent),
  };
}

function readGroup({ name, score_value: scoreValue, impact }: GroupEntry): ScoreGroup {
  const percentValue = Math.round((100 * scoreValue) / (impact + scoreValue || 1));
  return { name, scoreValue, impact, percentValue };
}

/** What isn't told had no share. */
function readShares<Of extends string>(of: Of, entries?: Listed<ShareEntry>): Shares<Of> {
  const shares = new Map(toList(entries).map(({ category, percent }) => [category, percent]));
  return Object.fromEntries(CATEGORIES.map((name) => [`${of}_${name}`, shares.get(name) ?? 0])) as Shares<Of>;
}
