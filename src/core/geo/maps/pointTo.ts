const BEAK = 'halvern-Map-Beak';

/**
 * Gives a round mark a beak that points to where it is heading, in degrees clockwise from north, and turns the shorter
 * way round. What stands has none.
 */
export function pointTo(mark: Element, heading?: number): void {
  let beak = mark.querySelector<HTMLElement>(`.${BEAK}`);
  if (!beak) {
    if (heading === undefined) return;
    beak = document.createElement('i');
    beak.className = BEAK;
    mark.append(beak);
  }
  beak.hidden = heading === undefined;
  const last = Number.parseFloat(beak.style.rotate) || 0;
  const turn = ((((heading ?? last) - last) % 360) + 540) % 360;
  beak.style.rotate = `${last + turn - 180}deg`;
}
