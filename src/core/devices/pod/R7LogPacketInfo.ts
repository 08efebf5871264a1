import { Classes } from '#core/system/Classes';
import { CommandHelper } from './CommandHelper';

/** The head of one packet of a tracker's log. */
export class R7LogPacketInfo {
  static {
    Classes.createClass(R7LogPacketInfo, 'core.devices.pod.R7LogPacketInfo');
  }

  /** By which the packet is acknowledged. */
  readonly handle: number;
  readonly remaining: number;
  /** Of the content, in bytes; 0 says that there is no more. */
  readonly size: number;

  constructor(data: readonly number[]) {
    [this.handle, this.remaining] = data;
    this.size = CommandHelper.fromLittleEndian(data.slice(2, 4));
  }

  toString(): string {
    return `handle: ${this.handle}, remaining: ${this.remaining}, size: ${this.size}`;
  }
}
