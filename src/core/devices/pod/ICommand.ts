/** A kind of frame: its id and type together tell what it means. */
export interface CommandDesc {
  readonly id: number;
  readonly type: number;
  readonly name: string;
  readonly service?: boolean;
  /** A received frame of a kind that nobody knows. */
  readonly unknown?: true;
}

/** A frame of the R7's protocol. */
export interface ICommand {
  /** Whether a frame that is received has come to its end. */
  getIsFormed(): boolean;
  getDesc(): CommandDesc | null;
  setDesc(desc: CommandDesc): void;
  getDataCheckSumEnabled(): boolean;
  setDataCheckSumEnabled(enabled: boolean): void;
  getImei(): string | null;
  setImei(imei: string): void;
  getTimeStamp(): number | null;
  getData(): readonly number[] | undefined;
  setData(data: readonly number[]): void;
  getPacket(): readonly number[];
  /** Takes a received chunk; answers whether the frame is whole now. */
  parsePacket(chunk: readonly number[]): boolean;
  getPacketHexString(delimiter?: string): string;
  /** The text of the frame as it came. */
  getEscapedPacketHexString(delimiter?: string): string;
}
