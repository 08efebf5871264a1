import { isListedName } from '#core/scoring/crm/countEvents';

const KINDS = ['acc', 'drg', 'side', 'speed', 'mileage'] as const;

type Counts = Record<`${(typeof KINDS)[number]}${'Count' | 'Level'}`, number>;

/** Sums up how often something happened, by names such as "acc2", and finds the highest level of each kind. */
export function countScoringEvents(events: Record<string, number>): Counts {
  const counts = KINDS.flatMap((kind) => {
    const counted = Object.entries(events).filter(([name]) => name.includes(kind) && isListedName(name));
    const levels = counted.map(([name]) => Number.parseInt(name.split(kind)[1]!, 10) || 0);
    return [
      [`${kind}Count`, counted.reduce((sum, [, count]) => sum + count, 0)],
      [`${kind}Level`, Math.max(0, ...levels)],
    ];
  });
  return Object.fromEntries(counts) as Counts;
}
