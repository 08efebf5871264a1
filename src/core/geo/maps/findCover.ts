/** How many pixels of a map the page's header covers. */
export const findCover = (element: Element): number =>
  Number.parseFloat(getComputedStyle(element).getPropertyValue('--map-top')) || 0;
