/** How good a score of a trip or a period is: the `data-color` of whatever shows it. Without a score it has none. */
export function getScoreColor(score: number | undefined): string | null {
  if (score === undefined) return null;
  if (score < 31) return 'red';
  return score > 70 ? 'green' : 'yellow';
}
