import { Classes } from '#core/system/Classes';
import { Command } from './Command';
import { CommandHelper } from './CommandHelper';
import type { CommandDesc, DataPart } from './ICommand';
import type { FotaParams, IFotaCommand } from './IFotaCommand';
import { FOTA_KNOWN_DESCS } from './KNOWN_DESCS';
import { UPDATE_STATUSES, type UpdateStatus } from './UPDATE_STATUSES';

const { toLittleEndian, fromLittleEndian } = CommandHelper;
const { FOTA_SU_STOP, FOTA_SU_STOP_RESPONSE, FOTA_SU_END, FOTA_REQ, FOTA_DATA, FOTA_UNKNOWN } =
  FOTA_KNOWN_DESCS;

/** When the tracker starts its new firmware. */
const BOOT_LOADER_LAUNCH_MODES = { FIRST_SLEEP: 0, IMMEDIATELY: 1 } as const;

/** What every end of an update asks for, whatever its parameters say. */
const END_FLAGS = 0x31;

/** The text for the log; the firmware itself is left out. */
function describe(this: FotaParams): string {
  const fields = Object.entries(this).filter(([, value]) => typeof value !== 'object' && value !== describe);
  return fields.map(([name, value]) => `${name}: ${value}`).join(', ');
}

/** The usual parameters of those frames that have some. */
const PARAMS_TEMPLATES = {
  FOTA_SU_END: {
    loaderLaunchMode: BOOT_LOADER_LAUNCH_MODES.IMMEDIATELY,
    restoreParametersWithDefault: false,
    eraseLogs: false,
    crc32: 0,
    toString: describe,
  },
  FOTA_REQ: { blockRequest: 1, bank: 0, toString: describe },
  FOTA_DATA: {
    blockRequest: 1,
    blockOffset: 1,
    mode: 0,
    firmwareData: [] as readonly number[],
    toString: describe,
  },
} satisfies Record<string, FotaParams>;

const findTemplate = (desc: CommandDesc | null): FotaParams | undefined =>
  (PARAMS_TEMPLATES as Record<string, FotaParams>)[desc?.name ?? ''];

const WITHOUT_SPARE: readonly (CommandDesc | null)[] = [
  FOTA_SU_STOP,
  FOTA_SU_STOP_RESPONSE,
  FOTA_SU_END,
  FOTA_REQ,
  FOTA_DATA,
];

/** A frame of the firmware update: its first data byte says what it is. */
export class FotaCommand extends Command implements IFotaCommand {
  static {
    Classes.createClass(FotaCommand, 'core.devices.pod.FotaCommand');
  }

  /** The firmware bytes of one block. */
  static readonly FOTA_UPDATE_PACKET_SIZE = 80;
  static readonly UPDATE_STATUSES = UPDATE_STATUSES;
  static readonly FOTA_KNOWN_DESCS = FOTA_KNOWN_DESCS;
  static readonly SPARE_5: readonly number[] = [0, 0, 0, 0, 0];
  static readonly BOOT_LOADER_LAUNCH_MODES = BOOT_LOADER_LAUNCH_MODES;
  static readonly PARAMS_TEMPLATES = PARAMS_TEMPLATES;

  private m_params?: FotaParams;

  /** Reads a whole frame, as it was received, once more; false when it has nothing to do with the update. */
  static isFotaCommand(bytes: readonly number[]): FotaCommand | false {
    const command = new FotaCommand();
    command.parsePacket(bytes);
    return command.getUpdateStatus() ? command : false;
  }

  getUpdateStatus(): UpdateStatus | undefined {
    return this.m_desc?.updateStatus;
  }

  getParams(): FotaParams | undefined {
    return this.m_params;
  }

  setParams(params: FotaParams): void {
    this.m_params = { ...findTemplate(this.m_desc), ...params };
    this.setData(this.encodeParams(this.m_params));
  }

  override setDesc(desc: CommandDesc): void {
    this.m_desc = desc;
    this.setData(this.encodeStatus());
  }

  override parsePacket(chunk: readonly number[]): boolean {
    if (!super.parsePacket(chunk)) return false;
    this.m_params = this.m_data && this.readParams(this.m_data);
    return true;
  }

  override toString(): string {
    const status = this.getUpdateStatus();
    return super.toString() + (status ? `, type: ${status.type}, status: ${status.name}` : '');
  }

  protected override findDesc(part: Omit<DataPart, 'desc'>): CommandDesc {
    const rows = Object.values(FOTA_KNOWN_DESCS).filter(({ id }) => id === part.id);
    if (!rows.length) return super.findDesc(part);
    if (!part.data) throw new Error('A frame of the firmware update has no status');
    const [status] = part.data;
    return (
      rows.find(({ type, updateStatus }) => type === part.type && updateStatus.type === status) ??
      FOTA_UNKNOWN
    );
  }

  private encodeStatus(): number[] {
    const status = this.getUpdateStatus()!.type;
    return WITHOUT_SPARE.includes(this.m_desc) ? [status] : [status, ...FotaCommand.SPARE_5];
  }

  private encodeParams(params: FotaParams): number[] {
    const status = this.encodeStatus();
    const { blockRequest = 1, bank = 0, mode = 0, firmwareData = [], crc32 = 0 } = params;
    const block = toLittleEndian(blockRequest, 2);
    switch (this.m_desc) {
      case FOTA_REQ:
        return [...status, ...block, bank];
      case FOTA_DATA: {
        // Only the lower half of a large image's offsets fits into the frame.
        params.blockOffset = (1 + (blockRequest - 1) * FotaCommand.FOTA_UPDATE_PACKET_SIZE) & 0xffff;
        return [...status, ...block, ...toLittleEndian(params.blockOffset, 2), mode, ...firmwareData];
      }
      case FOTA_SU_END:
        return [...status, END_FLAGS, ...toLittleEndian(crc32 >>> 0, 4)];
      default:
        return status;
    }
  }

  private readParams(data: readonly number[]): FotaParams | undefined {
    const readWord = (start: number) => fromLittleEndian(data.slice(start, start + 2));
    switch (this.m_desc) {
      case FOTA_REQ:
        return { ...PARAMS_TEMPLATES.FOTA_REQ, blockRequest: readWord(1), bank: data[3] };
      case FOTA_DATA:
        return {
          ...PARAMS_TEMPLATES.FOTA_DATA,
          blockRequest: readWord(1),
          blockOffset: readWord(3),
          mode: data[5],
          firmwareData: data.slice(6),
        };
      case FOTA_SU_END:
        return {
          ...PARAMS_TEMPLATES.FOTA_SU_END,
          loaderLaunchMode: data[1] & 1,
          restoreParametersWithDefault: (data[1] & 2) > 0,
          eraseLogs: (data[1] & 4) > 0,
          crc32: fromLittleEndian(data.slice(2, 6)) >>> 0,
        };
      default:
        return undefined;
    }
  }
}
