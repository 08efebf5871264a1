import type { ICommand } from './ICommand';
import type { UpdateStatus } from './UPDATE_STATUSES';

/** What some frames of the firmware update carry besides their status byte. */
export interface FotaParams {
  /** The number of a block, counted from 1. */
  blockRequest?: number;
  bank?: number;
  /** Follows from the number of the block. */
  blockOffset?: number;
  mode?: number;
  firmwareData?: readonly number[];
  loaderLaunchMode?: number;
  restoreParametersWithDefault?: boolean;
  eraseLogs?: boolean;
  crc32?: number;
  toString(): string;
}

/** A frame of the firmware update. */
export interface IFotaCommand extends ICommand {
  getUpdateStatus(): UpdateStatus | undefined;
  getParams(): FotaParams | undefined;
  /** Builds the frame; what is not given keeps its usual value. */
  setParams(params: FotaParams): void;
}
