import type { SensorDescEntry, SensorEvent } from '#core/sensors/ISensorDesc';
import { toList } from '#core/utils/toList';

export const findEvents = (data: SensorDescEntry | undefined): SensorEvent[] =>
  toList((data?.events || undefined)?.event);

export const findEvent = (data: SensorDescEntry | undefined, type: string): SensorEvent | undefined =>
  findEvents(data).find((event) => event.type === type);

/** How many of the units in which a sensor keeps its values make one of those that are shown. */
export const getMultiplier = (data: SensorDescEntry | undefined): number => Number(data?.multiplier) || 1;
