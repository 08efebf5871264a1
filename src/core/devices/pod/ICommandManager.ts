import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import type { Request } from '#core/net/hvAjax';
import type { XmlRecord } from '#core/utils/xml2json';
import type { ACTIVATION_STATUSES } from './ACTIVATION_STATUSES';
import type { LinkOutcome } from './Errors';
import type { ICommand } from './ICommand';
import type { R7Device } from './R7Device';
import type { R7LogInfo } from './R7LogInfo';
import type { R7Parameter } from './R7Parameter';
import type { R7VersionInfo } from './R7VersionInfo';

export type FrameListener = (frame: ICommand) => void;

/** Keeps a packet of the tracker's log; resolved when it is safe. */
export type SavePacket = (frame: ICommand) => LinkOutcome;

export interface SendOptions {
  /** The tracker's error frame is an answer as well. */
  handleError?: boolean;
  /** Any frame with the id of the command is its answer. */
  omitDescType?: boolean;
  /** Called when the frame has reached the tracker. */
  onWritten?: () => void;
}

/** Asks the selected R7. One request at a time: whoever calls takes care of that. */
export interface ICommandManager {
  getBluetooth(): IBluetooth;
  getR7Device(): R7Device | null;
  setR7Device(device: R7Device | null): void;
  getTime(): LinkOutcome<[answer: ICommand, time: Date]>;
  setTime(time: Date): LinkOutcome<[answer: ICommand, time: Date]>;
  getTrip(): LinkOutcome<[answer: ICommand]>;
  getLogPos(): LinkOutcome<[answer: ICommand]>;
  ping(): LinkOutcome<[answer: ICommand]>;
  /** Shows the tracker that the application knows its key. */
  authorize(): LinkOutcome;
  /** Writes a frame as it is, given in hexadecimal. */
  setFrame(text: string): LinkOutcome;
  getParameter(id: number, offset: number, size: number): LinkOutcome<[R7Parameter]>;
  setParameter(id: number, offset: number, values: readonly number[]): LinkOutcome<[R7Parameter]>;
  sendCommand(command: ICommand, options?: SendOptions): LinkOutcome<[answer: ICommand]>;
  /** Begins to hear what the tracker says. */
  subscribeOnBluetooth(): LinkOutcome;
  unsubscribeOnBluetooth(): LinkOutcome;
  /** Calls a function with each frame, and one with whatever can't be read. */
  subscribe(onFrame?: FrameListener, onError?: (error: unknown) => void): void;
  unsubscribe(onFrame?: FrameListener, onError?: (error: unknown) => void): void;
  /** Hands a frame to the service, which sends it to the tracker on its own way. */
  sendOverHttp(command: ICommand, imei: string): Request<XmlRecord>;
  /** The pause before each block of the firmware, in milliseconds. */
  getUpdateFirmwareTimeout(): number;
  setUpdateFirmwareTimeout(timeout: number): void;
  /** Resolved when the tracker has taken the image. With `needToRestart` an earlier update goes on. */
  updateFirmware(image: ArrayLike<number>, needToRestart?: boolean): LinkOutcome;
  stopUpdatingFirmware(): LinkOutcome;
  getActivationStatus(): LinkOutcome<[answer: ICommand]>;
  changeActivationStatus(
    oldStatus: ACTIVATION_STATUSES,
    newStatus: ACTIVATION_STATUSES,
  ): LinkOutcome<[answer: ICommand]>;
  getVersion(): LinkOutcome<[R7VersionInfo]>;
  /** Fetches what is new in the tracker's log. Each saved packet is told as progress, with its `R7LogPacketInfo`. */
  downloadLog(save: SavePacket): LinkOutcome;
  stopDownloadLog(): LinkOutcome;
  logInfo(): LinkOutcome<[R7LogInfo]>;
}
