import { ACTIVATION_STATUSES } from '#core/devices/pod/ACTIVATION_STATUSES';
import { Command } from '#core/devices/pod/Command';
import { CommandHelper } from '#core/devices/pod/CommandHelper';
import { FotaCommand } from '#core/devices/pod/FotaCommand';
import type { CommandDesc, ICommand } from '#core/devices/pod/ICommand';
import { KNOWN_DESCS } from '#core/devices/pod/KNOWN_DESCS';
import { pod } from '#libs/aes';
import { after, now } from '#platform/clock';

const { toLittleEndian, fromLittleEndian, dateToData, dataToDate } = CommandHelper;

/** The bytes that one notification holds. */
const CHUNK_SIZE = 20;

/** Every so many milliseconds the tracker notes where it is. */
const LOG_PERIOD = 2000;
const LOG_AREA = 512 * 1024;
const LOG_PACKET_SIZE = 64;
const FIRST_LOG_PACKETS = 6;

const ERROR_UNKNOWN = 1;
const ERROR_NOT_AUTHORIZED = 2;

export interface SimulatedR7Options {
  imei: string;
  /** The tracker's secret key, in hexadecimal. */
  authKey: string;
  isActivated?: boolean;
}

/** What a tracker in the field does now and then: it answers nothing, damaged frames, or loses the link. */
type R7Fault = 'silent' | 'damaged' | 'dropped';

type Answer = (frame: ICommand) => void;

/** A tracker that isn't there: it answers whatever the application asks, as the real ones do. */
export class SimulatedR7 {
  readonly imei: string;
  /** Milliseconds until it answers. */
  delay = 20;
  fault?: R7Fault;
  isInReach = true;
  /** The firmware that it was sent, while and after it is updated. */
  firmware: number[] = [];
  readonly parameters = new Map<number, number[]>([
    [17, [0x3c, 0x00]],
    [27, [0]],
  ]);

  private readonly m_key: readonly number[];
  private readonly m_start = now() - FIRST_LOG_PACKETS * LOG_PERIOD;
  private m_activation: number;
  private m_clockOffset = 0;
  private m_version = 7;
  private m_challenge: number[] = [];
  private m_isAuthorized = false;
  /** How many packets of its log were taken, or lost. */
  private m_acknowledged = 0;
  private m_isUpdating = false;
  private m_received = new FotaCommand();
  private m_tell?: (bytes: number[]) => void;
  private m_drop?: () => void;

  constructor({ imei, authKey, isActivated = true }: SimulatedR7Options) {
    this.imei = imei;
    this.m_key = (authKey.match(/../g) ?? []).map((byte) => Number.parseInt(byte, 16));
    this.m_activation = isActivated ? ACTIVATION_STATUSES.ACTIVE : ACTIVATION_STATUSES.PREACTIVATION;
  }

  /** Begins a link; whoever does so has to show again that he knows the key. */
  connect(onDropped: () => void): void {
    this.m_drop = onDropped;
    this.m_isAuthorized = false;
    this.m_received = new FotaCommand();
  }

  disconnect(): void {
    const drop = this.m_drop;
    this.m_drop = undefined;
    this.m_tell = undefined;
    drop?.();
  }

  subscribe(tell?: (bytes: number[]) => void): void {
    this.m_tell = tell;
  }

  /** Takes what is written to the tracker, which must be frames that can be read. */
  receive(bytes: readonly number[]): void {
    if (Command.getIsNewCommand(bytes)) this.m_received = new FotaCommand();
    if (!this.m_received.parsePacket(bytes)) return;
    const frame = this.m_received;
    this.m_received = new FotaCommand();
    if (this.fault === 'dropped') this.disconnect();
    else if (this.fault !== 'silent') after(this.delay, () => this.answer(frame));
  }

  private answer(frame: ICommand): void {
    const { id, name } = frame.getDesc()!;
    const answer = this.answers[name];
    const isOpen = this.m_isAuthorized || name.startsWith('ACCESS') || name === 'PING';
    if (answer && isOpen) answer(frame);
    else this.send(Command.createErrorCommand(id, answer ? ERROR_NOT_AUTHORIZED : ERROR_UNKNOWN));
  }

  /** By the name of the frame that is answered. */
  private readonly answers: Record<string, Answer | undefined> = {
    PING: () => this.tell(KNOWN_DESCS.PING_GET),
    ACCESS_REQUEST: () => {
      this.m_challenge = [...crypto.getRandomValues(new Uint8Array(4))];
      this.tell(KNOWN_DESCS.ACCESS_CHALLENGE, this.m_challenge);
    },
    ACCESS_CHALLENGE_RESPONSE: (frame) => {
      const expected = [...this.m_challenge];
      pod.encrypt(this.m_key, expected);
      this.m_isAuthorized = String(frame.getData()) === String(expected);
      this.tell(KNOWN_DESCS.ACCESS_RESPONSE, [Number(this.m_isAuthorized)]);
    },
    TIME_SYNC_SET: (frame) => {
      this.m_clockOffset = dataToDate(frame.getData()!).getTime() - now();
      this.tellTime();
    },
    TIME_SYNC_GET: () => this.tellTime(),
    TRIP_GET: () => this.tell(KNOWN_DESCS.TRIP_STATUS, [1, ...dateToData(new Date(now()))]),
    LOG_POS_GET: () => this.tell(KNOWN_DESCS.LOG_POS_STATUS, toLittleEndian(this.countPackets(), 4)),
    PARAMETER_GET: (frame) => this.answerParameter(frame),
    PARAMETER_SET: (frame) => this.answerParameter(frame),
    ACTIVATION_STATUS: () => this.tell(KNOWN_DESCS.ACTIVATION_RESPONSE, [this.m_activation]),
    ACTIVATION: (frame) => {
      const [old, wanted] = frame.getData()!;
      if (old === this.m_activation) this.m_activation = wanted;
      this.tell(KNOWN_DESCS.ACTIVATION_RESPONSE, [this.m_activation]);
    },
    VERSION_GET: () =>
      this.tell(KNOWN_DESCS.VERSION_STATUS, [7, 1, 1, 0x52, ...toLittleEndian(this.m_version, 4), 1]),
    LOG_INFO: () => {
      const sizes = [LOG_AREA, this.countPackets() * LOG_PACKET_SIZE, this.m_acknowledged * LOG_PACKET_SIZE];
      this.tell(
        KNOWN_DESCS.LOG_INFO_STATUS,
        sizes.flatMap((size) => toLittleEndian(size, 4)),
      );
    },
    LOG_SLDU: () => this.tellLog(),
    LOG_LDA: (frame) => {
      const [handle, ...size] = frame.getData()!;
      if (!fromLittleEndian(size)) return;
      if (handle === this.m_acknowledged % 256) this.m_acknowledged++;
      this.tellLog();
    },
    FOTA_SU_START: () => {
      this.firmware = [];
      this.beginUpdate(KNOWN_DESCS.FOTA_SU_START_RESPONSE);
    },
    FOTA_SU_RESTART: () => {
      if (this.firmware.length) this.beginUpdate(KNOWN_DESCS.FOTA_SU_RESTART_RESPONSE);
      else this.tellUpdate(KNOWN_DESCS.FOTA_SU_RESTART_FAILED);
    },
    FOTA_SU_STOP: () => {
      this.m_isUpdating = false;
      this.tellUpdate(KNOWN_DESCS.FOTA_SU_STOP_RESPONSE);
    },
    FOTA_DATA: (frame) => {
      const { blockRequest, firmwareData = [] } = (frame as FotaCommand).getParams()!;
      if (!this.m_isUpdating) return;
      if (blockRequest === this.getNextBlock()) this.firmware.push(...firmwareData);
      this.askForBlock();
    },
    FOTA_SU_END: (frame) => {
      const isWhole = (frame as FotaCommand).getParams()!.crc32 === fromLittleEndian(this.firmware) >>> 0;
      this.m_isUpdating = false;
      if (isWhole) this.m_version++;
      this.tellUpdate(isWhole ? KNOWN_DESCS.FOTA_SU_END_RESPONSE : KNOWN_DESCS.FOTA_SU_END_FAILED_RESPONSE);
    },
  };

  private tellTime(): void {
    this.tell(KNOWN_DESCS.TIME_SYNC_ANSWER, dateToData(new Date(now() + this.m_clockOffset)));
  }

  private answerParameter(frame: ICommand): void {
    const { id, offset, size, values } = Command.parseParameterCommand(frame);
    const stored = this.parameters.get(id);
    if (!stored) {
      this.send(Command.createErrorCommand(frame.getDesc()!.id, ERROR_UNKNOWN));
      return;
    }
    stored.splice(offset, values.length, ...values);
    const answer = Command.create(KNOWN_DESCS.PARAMETER_RESPONSE);
    Command.fillParameterCommand(answer, id, offset, size, stored.slice(offset, offset + size));
    this.send(answer);
  }

  /** Since it was made. Where there is no more room, the oldest are lost. */
  private countPackets(): number {
    const count = Math.floor((now() - this.m_start) / LOG_PERIOD);
    this.m_acknowledged = Math.max(this.m_acknowledged, count - LOG_AREA / LOG_PACKET_SIZE);
    return count;
  }

  /** The next packet of the log; one without a content says that there is no more. */
  private tellLog(): void {
    const remaining = this.countPackets() - this.m_acknowledged;
    const time = dateToData(new Date(this.m_start + this.m_acknowledged * LOG_PERIOD));
    const entry = Array.from(
      { length: LOG_PACKET_SIZE },
      (_, index) => time[index] ?? (this.m_acknowledged + index) % 256,
    );
    const content = remaining > 0 ? entry : [];
    const head = [this.m_acknowledged % 256, Math.min(remaining, 255), ...toLittleEndian(content.length, 2)];
    const frame = new Command();
    frame.setImei(this.imei);
    frame.setDesc(KNOWN_DESCS.LOG_LD);
    frame.setData([...head, ...content]);
    this.send(frame);
  }

  private beginUpdate(answer: CommandDesc): void {
    this.m_isUpdating = true;
    this.tellUpdate(answer);
    this.askForBlock();
  }

  private getNextBlock(): number {
    return Math.ceil(this.firmware.length / FotaCommand.FOTA_UPDATE_PACKET_SIZE) + 1;
  }

  private askForBlock(): void {
    this.tellUpdate(KNOWN_DESCS.FOTA_REQ, this.getNextBlock());
  }

  private tellUpdate(desc: CommandDesc, blockRequest?: number): void {
    const frame = new FotaCommand();
    frame.setDesc(desc);
    if (blockRequest) frame.setParams({ blockRequest });
    this.send(frame);
  }

  private tell(desc: CommandDesc, data?: readonly number[]): void {
    this.send(Command.create(desc, data));
  }

  /** Says something, also unasked. */
  send(frame: ICommand): void {
    const bytes = [...frame.getPacket()];
    // The id of what was asked gets lost.
    if (this.fault === 'damaged') bytes[7] ^= 0xff;
    for (let start = 0; start < bytes.length; start += CHUNK_SIZE)
      this.m_tell?.(bytes.slice(start, start + CHUNK_SIZE));
  }
}
