import { Classes } from '#core/system/Classes';
import { crc32Arr } from '#libs/crc32';
import type { ACTIVATION_STATUSES } from './ACTIVATION_STATUSES';
import { CommandHelper } from './CommandHelper';
import type { CommandDesc, DataPart, ICommand } from './ICommand';
import { KNOWN_DESCS } from './KNOWN_DESCS';
import { R7Parameter } from './R7Parameter';

const { toLittleEndian, fromLittleEndian, arrayToHexStr } = CommandHelper;

const CHUNK_DLE = 0x10;
const CHUNK_STX = 0x55;
const CHUNK_ETX = 0x03;
const POD_TRANS_VERSION = 1;
const POD_TRANS_TYPE = 1;
const POD_APP_VERSION = 1;
/** In a frame's control byte; they say in which form it carries an IMEI. */
const IMEI_UNCOMPRESSED = 0;
const IMEI_ABSENT = 2;
const IMEI_SIZES = [8, 5, 0];
const TIME_STAMP_SIZE = 4;
const ID_SIZE = 2;
/** Before the data packet, and behind it: the end mark and the check sum. */
const HEAD_SIZE = 4;
const TAIL_SIZE = 6;

const xor = (bytes: readonly number[]): number => bytes.reduce((sum, byte) => sum ^ byte, 0);

/** A length takes a second byte when it does not fit into seven bits. */
const encodeLength = (length: number): number[] =>
  length < 128 ? [length << 1] : [((length << 1) & 0xff) | 1, length >> 7];

const encodeImei = (imei: string): number[] =>
  (imei.padEnd(16, 'f').slice(0, 16).match(/../g) ?? []).map((pair) => Number.parseInt(pair, 16));

/** Within a packet 0x10 travels twice: alone it is a mark. */
const doubleMarks = (bytes: readonly number[]): number[] =>
  bytes.flatMap((byte) => (byte === CHUNK_DLE ? [byte, byte] : byte));

/** What was received up to the end mark, and where that stands. */
function readPacket(bytes: readonly number[]): { content: number[]; end?: number } {
  const content: number[] = [];
  for (let index = HEAD_SIZE; index < bytes.length; index++) {
    const isMark = bytes[index] === CHUNK_DLE;
    if (isMark && bytes[index + 1] === CHUNK_ETX) return { content, end: index };
    content.push(bytes[index]);
    if (isMark && bytes[index + 1] === CHUNK_DLE) index++;
  }
  return { content };
}

/** One frame of the R7's protocol: made from its kind and data, or put together from received chunks. */
export class Command implements ICommand {
  static {
    Classes.createClass(Command, 'core.devices.pod.Command');
  }

  protected m_desc: CommandDesc | null = null;
  protected m_data?: readonly number[];
  private m_dataParts: DataPart[] = [];
  private m_packet: number[] = [];
  private m_isFormed = false;
  private m_dataCheckSumEnabled = true;
  private m_imei: string | null = null;
  private m_timeStamp: number | null = null;

  static create(desc: CommandDesc, data?: readonly number[]): Command {
    const command = new Command();
    command.m_data = data;
    command.setDesc(desc);
    return command;
  }

  /** Whether a received chunk opens a frame. */
  static getIsNewCommand(chunk: readonly number[]): boolean {
    return chunk[0] === CHUNK_DLE && chunk[1] === CHUNK_STX && chunk[4] === CHUNK_STX;
  }

  static createActivationCommand(oldStatus: ACTIVATION_STATUSES, newStatus: ACTIVATION_STATUSES): Command {
    return Command.create(KNOWN_DESCS.ACTIVATION, [oldStatus, newStatus]);
  }

  static createGetActivationStatusCommand(): Command {
    return Command.create(KNOWN_DESCS.ACTIVATION_STATUS, [0, 0]);
  }

  static createErrorCommand(commandId: number, errorCode = 0): Command {
    return Command.create(KNOWN_DESCS.ERROR, [
      ...toLittleEndian(commandId, 2),
      ...toLittleEndian(errorCode, 2),
    ]);
  }

  /** Without values the frame asks for them. */
  static fillParameterCommand(
    command: Command,
    id: number,
    offset: number,
    size: number,
    values: readonly number[] = [],
  ): void {
    command.setData([...[id, offset, size].flatMap((field) => toLittleEndian(field, 2)), ...values]);
  }

  static parseParameterCommand(command: ICommand): R7Parameter {
    const data = command.getData();
    if (!data) throw new Error('The answer tells no parameter');
    const readWord = (start: number) => fromLittleEndian(data.slice(start, start + 2));
    return new R7Parameter(readWord(0), readWord(2), readWord(4), data.slice(6));
  }

  getIsFormed(): boolean {
    return this.m_isFormed;
  }

  getDesc(): CommandDesc | null {
    return this.m_desc;
  }

  setDesc(desc: CommandDesc): void {
    this.m_desc = desc;
    this.buildPacket();
  }

  getDataCheckSumEnabled(): boolean {
    return this.m_dataCheckSumEnabled;
  }

  setDataCheckSumEnabled(enabled: boolean): void {
    this.m_dataCheckSumEnabled = enabled;
  }

  getImei(): string | null {
    return this.m_imei;
  }

  setImei(imei: string): void {
    this.m_imei = imei;
  }

  getTimeStamp(): number | null {
    return this.m_timeStamp;
  }

  getData(): readonly number[] | undefined {
    return this.m_data;
  }

  setData(data: readonly number[]): void {
    this.m_data = data;
    this.buildPacket();
  }

  getDataParts(): readonly DataPart[] {
    return this.m_dataParts;
  }

  getPacket(): number[] {
    return this.m_packet;
  }

  getPacketHexString(delimiter = ''): string {
    return arrayToHexStr(this.m_packet, delimiter);
  }

  /** The packet is kept with its 0x10 doubled, as it travels. */
  getEscapedPacketHexString(delimiter = ''): string {
    return this.getPacketHexString(delimiter);
  }

  /** Fails for a frame that can't be read. A wrong check sum is not looked for: the server gets the frame as it came. */
  parsePacket(chunk: readonly number[]): boolean {
    this.m_packet = [...this.m_packet, ...chunk];
    const { content, end } = readPacket(this.m_packet);
    this.m_isFormed = end !== undefined && this.m_packet.length >= end + TAIL_SIZE;
    if (!this.m_isFormed) return false;
    this.m_packet = this.m_packet.slice(0, end! + TAIL_SIZE);
    this.m_dataParts = this.parseDataPacket(content);
    const [part] = this.m_dataParts;
    if (part) this.m_desc = part.desc;
    this.m_data = part?.data;
    return true;
  }

  toString(): string {
    return `name:${this.m_desc?.name}, id: ${this.m_desc?.id}`;
  }

  protected findDesc({ id, type }: Omit<DataPart, 'desc'>): CommandDesc {
    const known = Object.values<CommandDesc>(KNOWN_DESCS).find(
      (desc) => desc.id === id && desc.type === type,
    );
    return known ?? { id, type, name: 'UNKNOWN_PACKET', unknown: true };
  }

  private buildPacket(): void {
    const packet = [CHUNK_DLE, CHUNK_STX, POD_TRANS_VERSION, POD_TRANS_TYPE, ...this.buildDataPacket()];
    packet.push(CHUNK_DLE, CHUNK_ETX);
    this.m_packet = [...packet, ...toLittleEndian(crc32Arr(packet), 4)];
  }

  private buildDataPacket(): number[] {
    const { id, type } = this.m_desc!;
    const checkSumSize = Number(this.m_dataCheckSumEnabled);
    const imeiMode = this.m_imei === null ? IMEI_ABSENT : IMEI_UNCOMPRESSED;
    const head = [CHUNK_STX, checkSumSize | (POD_APP_VERSION << 1) | (imeiMode << 4)];
    const imei = this.m_imei === null ? [] : encodeImei(this.m_imei);
    const content = [...imei, ...toLittleEndian((id << 2) | type, ID_SIZE), ...(this.m_data ?? [])];
    const body = [...encodeLength(content.length + checkSumSize), ...content];
    if (checkSumSize) body.push(xor([...head, ...body]));
    return [...head, ...doubleMarks(body)];
  }

  private parseDataPacket(packet: readonly number[]): DataPart[] {
    if (packet.length < 3) return [];
    const control = packet[1];
    const isLong = packet[2] & 1;
    const length = (packet[2] >> 1) + (isLong && packet[3] << 7);
    const imeiSize = IMEI_SIZES[(control >> 4) & 3];
    const timeStampSize = control & 0x40 && TIME_STAMP_SIZE;
    const imeiStart = 3 + isLong;
    const timeStampStart = imeiStart + imeiSize;
    const idStart = timeStampStart + timeStampSize;
    const dataStart = idStart + ID_SIZE;
    if (imeiSize === undefined || packet.length < dataStart) throw new Error('The frame can not be read');

    if (imeiSize) [this.m_imei] = arrayToHexStr(packet.slice(imeiStart, timeStampStart)).split('f');
    if (timeStampSize) this.m_timeStamp = fromLittleEndian(packet.slice(timeStampStart, idStart));
    const word = fromLittleEndian(packet.slice(idStart, dataStart));
    const len = length - ID_SIZE - imeiSize - timeStampSize - (control & 1);
    const data = len > 0 ? packet.slice(dataStart, dataStart + len) : undefined;
    const part = { id: word >> 2, type: word & 3, len, data };
    return [{ ...part, desc: this.findDesc(part) }];
  }
}
