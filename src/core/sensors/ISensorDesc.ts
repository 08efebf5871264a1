import type { LegendEntry } from '#core/parsers/legend/ILegend';
import type { Types } from '#core/parsers/legend/Types';

/** What the sensors service says of a sensor; it sends more than these, which stay with it. */
export interface SensorDescEntry {
  name: string;
  data_type?: Types;
  units?: string;
  group?: string;
  /** The formula that turns the raw value into what is shown. */
  legend?: LegendEntry;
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
