/** How good a score of a trip or a period is: the `data-color` of whatever shows it. */
export function getScoreColor(score: number): string {
  if (score < 31) return 'red';
  return score > 70 ? 'green' : 'yellow';
}
