import type { ILayer } from '#core/layers/ILayer';

/** The events of one trip. */
export type ITripEventLayer = ILayer;
