/** A score or another figure that everybody reads whole, though the service may tell an average; nothing for none. */
export function writeWhole(value?: number | string): string {
  const whole = Math.round(Number.parseFloat(String(value)));
  return Number.isNaN(whole) ? '' : String(whole);
}
