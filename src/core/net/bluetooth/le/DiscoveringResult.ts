import type { ServiceRecord } from '#platform/bluetooth';

/** The services of a device, each with its characteristics and their descriptors. */
export type DiscoveringResult = readonly ServiceRecord[];
