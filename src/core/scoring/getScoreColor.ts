/** How good a score of a trip or a period is: the `data-color` of whatever shows it. Without a score it has none. */
export function getScoreColor(score: number | undefined): string | null {
  if (score === undefined) return null;
  // As it is read
  const whole = Math.round(score);
  if (whole < 31) return 'red';
  return whole > 70 ? 'green' : 'yellow';
}
