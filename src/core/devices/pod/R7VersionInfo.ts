import { Classes } from '#core/system/Classes';
import { CommandHelper } from './CommandHelper';

/** What a tracker tells of itself and its firmware. */
export class R7VersionInfo {
  static {
    Classes.createClass(R7VersionInfo, 'core.devices.pod.R7VersionInfo');
  }

  readonly product: number;
  readonly protocol: { transport: number; application: number };
  readonly fw: { label: number; ver: number; bank: number };

  constructor(data: readonly number[]) {
    const [product, transport, application, label] = data;
    this.product = product;
    this.protocol = { transport, application };
    this.fw = { label, ver: CommandHelper.fromLittleEndian(data.slice(4, 8)), bank: data[8] };
  }

  toString(): string {
    const { transport, application } = this.protocol;
    const { label, ver, bank } = this.fw;
    const protocol = `transport: ${transport}, application: ${application}`;
    return `product: ${this.product}, protocol: ${protocol}, fw: label: ${label}, ver: ${ver}, bank: ${bank}`;
  }
}
