import { Classes } from '#core/system/Classes';
import { CommandHelper } from './CommandHelper';

/** A setting of the tracker, or a part of one, as it answers it. */
export class R7Parameter {
  static {
    Classes.createClass(R7Parameter, 'core.devices.pod.R7Parameter');
  }

  constructor(
    readonly id: number,
    readonly offset: number,
    readonly size: number,
    readonly values: readonly number[],
  ) {}

  toString(fromLittleEndian = false): string {
    const { id, offset, size, values } = this;
    const toText = () =>
      fromLittleEndian ? CommandHelper.fromLittleEndian(values) : CommandHelper.arrayToHexStr(values, ' ');
    return `id: ${id}, offset: ${offset}, size: ${size}, value: ${values.length ? toText() : ''}`;
  }
}
