import { Classes } from '#core/system/Classes';
import { CommandHelper } from './CommandHelper';

/** How full the log of a tracker is; all sizes in bytes. */
export class R7LogInfo {
  static {
    Classes.createClass(R7LogInfo, 'core.devices.pod.R7LogInfo');
  }

  readonly areaLogSize: number;
  readonly usedSize: number;
  readonly sentAndAcknowledged: number;

  constructor(data: readonly number[]) {
    const readSize = (start: number) => CommandHelper.fromLittleEndian(data.slice(start, start + 4));
    this.areaLogSize = readSize(0);
    this.usedSize = readSize(4);
    this.sentAndAcknowledged = readSize(8);
  }

  toString(): string {
    const { areaLogSize, usedSize, sentAndAcknowledged } = this;
    return `AreaLogSize: ${areaLogSize}, UsedSize: ${usedSize}, SentAndAcknowledged: ${sentAndAcknowledged}`;
  }
}
