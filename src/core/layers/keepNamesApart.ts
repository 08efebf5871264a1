const overlap = (one: DOMRect, other: DOMRect): boolean =>
  one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom;

/**
 * Leaves out the names on a map's plane that would lie across others: that of a selected view stays, then those of
 * vehicles, then whichever is further up. So they are the same wherever the map is dragged.
 */
export function keepNamesApart(this: Element): void {
  const names = this.querySelectorAll<HTMLElement>('.halvern-Map-Layer > :not([hidden]) #name');
  const found = Array.from(names, (name) => ({
    name,
    box: name.getBoundingClientRect(),
    rank: name.closest('[data-selected="true"]') ? 2 : Number(name.matches('.halvern-TrackerView-Name')),
  })).filter(({ box }) => box.width);
  found.sort((a, b) => b.rank - a.rank || a.box.top - b.box.top);
  const shown: DOMRect[] = [];
  for (const { name, box } of found) {
    const isFree = !shown.some((other) => overlap(box, other));
    if (isFree) shown.push(box);
    // Who listens still hears it.
    Object.assign(
      name.style,
      isFree ? { opacity: '', pointerEvents: '' } : { opacity: '0', pointerEvents: 'none' },
    );
  }
}
