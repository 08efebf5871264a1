import type { Position } from './IImageDesc';

/** A place in a picture, from its upper left corner. Tables of images write it with either sign. */
export const fromCorner = ({ x, y }: Position = { x: 0, y: 0 }): Position => ({
  x: Math.abs(x),
  y: Math.abs(y),
});
