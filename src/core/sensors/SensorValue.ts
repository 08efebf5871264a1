import type { ILegend } from '#core/parsers/legend/ILegend';
import { Classes } from '#core/system/Classes';
import type { ISensorDesc } from './ISensorDesc';
import type { ISensorValue, RawValue, SensorValueEntry } from './ISensorValue';

const toMilliseconds = (seconds: string | number | undefined): number | undefined =>
  seconds === undefined || seconds === '' ? undefined : Number.parseInt(String(seconds), 10) * 1000;

/** The last value of one sensor of one tracker. */
export class SensorValue implements ISensorValue {
  static {
    Classes.createClass(SensorValue, 'core.sensors.SensorValue');
  }

  cur?: RawValue;
  deviceTime?: number;
  receivedTime?: number;
  desc?: ISensorDesc;
  legend?: ILegend;
  rawData?: SensorValueEntry;

  getCurValue(): RawValue | undefined {
    return this.cur;
  }

  setData(desc: ISensorDesc, entry: SensorValueEntry): boolean {
    this.desc = desc;
    this.rawData = entry;
    this.deviceTime = toMilliseconds(entry.device_time);
    this.receivedTime = toMilliseconds(entry.receiving_time);
    // An empty one is no value, such as 0 would be.
    const value = entry.raw_value === '' ? undefined : (entry.raw_value ?? undefined);
    const isAnother = value !== this.cur;
    this.cur = value;
    return isAnother;
  }
}
