import { fill } from './templates';

/** How many names were made of each template; no number is given twice. */
const counts: Record<string, number> = {};

/** A name for a new record, made of a text with a number in the place of "{name}". No other record has it. */
export function findFreeName(templateId: string, others: readonly { getName(): string }[]): string {
  const names = new Set(others.map((other) => other.getName()));
  const next = () => {
    const name = counts[templateId] ?? 0;
    counts[templateId] = name + 1;
    return fill(templateId, { name });
  };
  let name = next();
  // A language without the template has one name for all.
  for (let last = ''; names.has(name) && name !== last; name = next()) last = name;
  return name;
}
