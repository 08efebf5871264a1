import type { UpdateStatus } from './UPDATE_STATUSES';

/** A kind of frame, which its id and type tell. */
export interface CommandDesc {
  readonly id: number;
  /** 0 asks, 1 sets, 2 tells, 3 is an error. */
  readonly type: number;
  readonly name: string;
  readonly service?: boolean;
  /** Only frames of the firmware update have one. */
  readonly updateStatus?: UpdateStatus;
  /** A received frame of a kind that nobody knows. */
  readonly unknown?: true;
}

/** What a received frame carries. */
export interface DataPart {
  readonly id: number;
  readonly type: number;
  readonly desc: CommandDesc;
  readonly len: number;
  readonly data?: readonly number[];
}

/** One frame of the R7's protocol: made here, or received in chunks. */
export interface ICommand {
  /** Whether a frame that is received has come to its end. */
  getIsFormed(): boolean;
  getDesc(): CommandDesc | null;
  setDesc(desc: CommandDesc): void;
  getDataCheckSumEnabled(): boolean;
  /** Counts from the next change of the frame on, as `setImei` does. */
  setDataCheckSumEnabled(enabled: boolean): void;
  getImei(): string | null;
  setImei(imei: string): void;
  /** The R7's time, in seconds. */
  getTimeStamp(): number | null;
  getData(): readonly number[] | undefined;
  /** The kind of the frame must be set before. */
  setData(data: readonly number[]): void;
  getDataParts(): readonly DataPart[];
  /** The bytes as they travel. */
  getPacket(): number[];
  /** Takes a received chunk; answers whether the frame is whole now. */
  parsePacket(chunk: readonly number[]): boolean;
  getPacketHexString(delimiter?: string): string;
  getEscapedPacketHexString(delimiter?: string): string;
}
