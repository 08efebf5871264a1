import type { LegendEntry } from '#core/parsers/legend/ILegend';
import type { Types } from '#core/parsers/legend/Types';
import type { Listed } from '#core/utils/toList';

/** What a sensor does when its value reaches the criterion, and again after each interval. */
export interface SensorEvent {
  type?: string;
  criterion?: string | number;
  reset_interval?: string | number;
  reactions?: { reaction?: Listed<SensorReaction> } | '';
}

export interface SensorReaction {
  type?: string;
  address?: string;
  message?: string;
  subject?: string;
}

/** What the sensors service says of a sensor; it sends more than these, which stay with it. */
export interface SensorDescEntry {
  name: string;
  data_type?: Types;
  units?: string;
  group?: string;
  /** The formula that turns the raw value into what is shown. */
  legend?: LegendEntry;
  /** What is shown is the raw value divided by the multiplier; an odometer adds the summand. */
  multiplier?: string | number;
  summand?: string | number;
  events?: { event?: Listed<SensorEvent> } | '';
  [more: string]: unknown;
}

/** A sensor of a tracker, apart from its values. */
export interface ISensorDesc {
  /** The name, which is its key everywhere. */
  getId(): string;
  getName(): string;
  getUnit(): string | undefined;
  getType(): Types | undefined;
  getGroupName(): string | undefined;
  getRawData(): SensorDescEntry;
  getLegendRawData(): SensorDescEntry['legend'];
}
