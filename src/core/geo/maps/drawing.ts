const DRAWING = 'halvern-Map-Drawing';

/**
 * Gives every tap on a map to whoever draws there, or moves something: what else stands on it lets them through.
 */
export const setDrawing = (map: { getDiv(): Element }, isDrawing: boolean): void =>
  void map.getDiv().classList.toggle(DRAWING, isDrawing);

export const isDrawing = (map: { getDiv(): Element }): boolean => map.getDiv().classList.contains(DRAWING);
