/** Whether a tap was on something that stands on the map, such as a button there. That is none on the map. */
export const isOnLayer = (event: Event | undefined): boolean =>
  event?.target instanceof Element && event.target.closest('.halvern-Map-Layer') !== null;
