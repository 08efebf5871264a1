import type { ILegend } from '#core/parsers/legend/ILegend';
import type { ISensorDesc, SensorDescEntry } from './ISensorDesc';

export type RawValue = string | number | boolean;

/** A reading of a sensor as the sensors service sends it, with more than these fields. */
export interface SensorValueEntry {
  data?: SensorDescEntry;
  raw_value?: RawValue | null;
  /** In seconds since 1970, like the next. */
  device_time?: string | number;
  receiving_time?: string | number;
  [more: string]: unknown;
}

/** The last value of one sensor of one tracker. */
export interface ISensorValue {
  /** As the server sent it. */
  cur?: RawValue;
  /** When the unit measured it and when the server got it, in milliseconds since 1970. */
  deviceTime?: number;
  receivedTime?: number;
  desc?: ISensorDesc;
  /** The formula by which it is shown, if the sensor has one. */
  legend?: ILegend;
  rawData?: SensorValueEntry;
  getCurValue(): RawValue | undefined;
  /** Takes a reading; answers whether the value is another. */
  setData(desc: ISensorDesc, entry: SensorValueEntry): boolean;
}
