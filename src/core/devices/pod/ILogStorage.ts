import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { FileOutcome } from '#core/storages/IFileStorage';
import type { FileError } from '#platform/files';
import type { ICommand } from './ICommand';
import type { LS_States } from './LS_States';

/** Brings the text of one file to a server; resolved when it was taken. */
export type SendOverHttpFunc = (text: string) => Outcome<unknown[], RequestFailure>;

/** Why a file could not be sent: the code of the file system, or how the request ended. */
export interface SendError {
  code?: number | string;
  message?: string;
}

/** A log in files, which leave for a server one by one. */
export interface ILogStorage {
  getState(): LS_States;
  /** Whether what is written leaves by itself. */
  getAutoSend(): boolean;
  setAutoSend(autoSend: boolean): void;
  getSendOverHttpFunc(): SendOverHttpFunc;
  setSendOverHttpFunc(send: SendOverHttpFunc): void;
  getPath(): string;
  /** The directory of new files; those that there are stay where they are. */
  setPath(path: string): void;
  /** What waits in the files, in bytes. */
  getTotalSize(): number;
  /** Milliseconds since 1970, or null when nothing was sent yet. */
  getLastSendTime(): number | null;
  /** Why the last file was not taken; null when it was. */
  getLastSendError(): SendError | null;
  /** Why the last text is in no file, such as a full phone; null when it is. */
  getLastSaveError(): FileError | null;
  /** Resolved when the files of earlier runs are found. */
  checkCreated(): Outcome<[], never>;
  /** Writes a frame of a tracker as one line. */
  savePacket(frame: ICommand, imei: string | null): FileOutcome;
  saveString(text: string): FileOutcome;
  /** Begins to send at once. */
  sendOverHttp(): void;
  eraseLogs(): FileOutcome;
}
