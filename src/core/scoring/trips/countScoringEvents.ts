import { isExcepted, isListedName } from '#core/scoring/crm/countEvents';

const KINDS = ['acc', 'drg', 'side', 'speed', 'mileage'] as const;

type Kind = (typeof KINDS)[number];
type Counts = Record<`${Kind}Count`, number>;
type Levels = Record<`${Kind}Level`, number>;

/** How often something happened, by names such as "acc2". */
export type ScoringEvents = Record<string, number>;

const findEvents = (events: ScoringEvents, kind: Kind) =>
  Object.entries(events).filter(([name]) => name.includes(kind) && isListedName(name) && !isExcepted(name));

export const countScoringEvents = (events: ScoringEvents) =>
  Object.fromEntries(
    KINDS.map((kind) => [
      `${kind}Count`,
      findEvents(events, kind).reduce((sum, [, count]) => sum + count, 0),
    ]),
  ) as Counts;

/** The highest level of each kind. */
export const findScoringLevels = (events: ScoringEvents) =>
  Object.fromEntries(
    KINDS.map((kind) => {
      const levels = findEvents(events, kind).map(([name]) => Number.parseInt(name.split(kind)[1], 10) || 0);
      return [`${kind}Level`, Math.max(0, ...levels)];
    }),
  ) as Levels;
