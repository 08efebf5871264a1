import { Deferred, type Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Log } from '#core/debug/Log';
import { hvAjax, type Request } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { FileStorageFactory } from '#core/storages/FileStorageFactory';
import type { FileOutcome } from '#core/storages/IFileStorage';
import { Classes } from '#core/system/Classes';
import { after, cancel, now, type Timer } from '#platform/clock';
import { claim, type FileError, FileErrorCode } from '#platform/files';
import type { ICommand } from './ICommand';
import type { ILogStorage, SendError, SendOverHttpFunc } from './ILogStorage';
import { LS_States } from './LS_States';

const DIRECTORY = 'corvane/';

interface LogStorageOptions {
  /** The directory of the files, which ends with "/". */
  path?: string;
  /** Without a path: the name of a directory in the usual one. */
  shortPath?: string;
  sendOverHttpFunc?: SendOverHttpFunc;
  autoSend?: boolean;
}

interface LogFile {
  fullPath: string;
  /** When it was made, in milliseconds since 1970. */
  logId: number;
  /** Its size, with all that was written since it was opened. */
  lastSize: number;
  /** Lets other tabs have it. */
  release: () => void;
}

/** Sends a log as it is. */
export const postLog = (url: string, text: string): Request<string> =>
  hvAjax(url, { type: 'POST', data: text, dataType: 'text', contentType: 'text/plain; charset=UTF-8' });

const sendToReceiver: SendOverHttpFunc = (text) => postLog(urls.POD_RECEIVER_URL, text);

/** The server finds fault with the text; any other failure may be its own. */
const isRefused = ({ code }: SendError): boolean => Number(code) >= 400 && Number(code) < 500;

/**
 * A log in files. Text goes into the current one; a file that is full or about to be sent is frozen, and is deleted
 * when the server has taken it. What an earlier run left goes with the rest.
 */
export class LogStorage implements ILogStorage {
  static {
    Classes.createClass(LogStorage, 'core.devices.pod.LogStorage');
  }

  /** Between a write and the sending, and between two files, in milliseconds. */
  static readonly SEND_TIMEOUT = 3000;
  static readonly FREEZE_SIZE = 50_000;
  static readonly LOG_FILE_PREFIX = 'data';
  static readonly LOG_FILE_EXTENSION = '.log';

  private readonly m_log = Log.createTaggedLogger('LogStorage');
  private readonly m_files = FileStorageFactory.createInstance();
  private m_path: string;
  private m_sendOverHttpFunc: SendOverHttpFunc;
  private m_autoSend: boolean;

  private m_state: LS_States = LS_States.NONE;
  private m_totalSize = 0;
  private m_lastSendTime: number | null = null;
  private m_lastSendError: SendError | null = null;
  private m_lastSaveError: FileError | null = null;

  private m_currentFile?: LogFile;
  /** The oldest first. */
  private m_frozenFiles: LogFile[] = [];
  private readonly m_created = new Deferred<[], never>();
  private m_lastJob: Promise<unknown> = Promise.resolve();
  private m_timer?: Timer;
  private m_isSending = false;

  constructor(options: LogStorageOptions = {}) {
    const { shortPath, sendOverHttpFunc = sendToReceiver, autoSend = false } = options;
    this.m_path = options.path ?? (shortPath ? `${DIRECTORY}${shortPath}/` : DIRECTORY);
    this.m_sendOverHttpFunc = sendOverHttpFunc;
    this.m_autoSend = autoSend;
    void this.queue(() => this.fill());
  }

  getState(): LS_States {
    return this.m_state;
  }

  __setState(state: LS_States): void {
    this.m_log.trace(`state: ${state}`);
    this.m_state = state;
  }

  getAutoSend(): boolean {
    return this.m_autoSend;
  }

  setAutoSend(autoSend: boolean): void {
    if (autoSend === this.m_autoSend) return;
    this.m_autoSend = autoSend;
    if (autoSend) this.prepareSending(LogStorage.SEND_TIMEOUT);
  }

  getSendOverHttpFunc(): SendOverHttpFunc {
    return this.m_sendOverHttpFunc;
  }

  setSendOverHttpFunc(send: SendOverHttpFunc): void {
    this.m_sendOverHttpFunc = send;
  }

  getPath(): string {
    return this.m_path;
  }

  setPath(path: string): void {
    this.m_path = path;
  }

  getTotalSize(): number {
    return this.m_totalSize;
  }

  __setTotalSize(size: number): void {
    this.m_totalSize = size;
  }

  getLastSendTime(): number | null {
    return this.m_lastSendTime;
  }

  __setLastSendTime(time: number): void {
    this.m_lastSendTime = time;
  }

  getLastSendError(): SendError | null {
    return this.m_lastSendError;
  }

  __setLastSendError(error: SendError | null): void {
    this.m_lastSendError = error;
  }

  getLastSaveError(): FileError | null {
    return this.m_lastSaveError;
  }

  __setLastSaveError(error: FileError | null): void {
    this.m_lastSaveError = error;
  }

  checkCreated(): Outcome<[], never> {
    return this.m_created.promise();
  }

  savePacket(frame: ICommand, imei: string | null): FileOutcome {
    const time = Math.round(now() / 1000);
    return this.saveString(`${imei};${time};${frame.getEscapedPacketHexString()}\n`);
  }

  saveString(text: string): FileOutcome {
    return fromPromise<void, FileError>(this.queue(() => this.append(text)))
      .done(() => this.__setLastSaveError(null))
      .fail((error) => this.__setLastSaveError(error));
  }

  sendOverHttp(): void {
    this.prepareSending(0);
  }

  eraseLogs(): FileOutcome {
    const erase = async () => {
      await Promise.all(this.getFiles().map((file) => this.remove(file)));
    };
    return fromPromise(this.queue(erase));
  }

  /** What changes the files follows one after the other: no text gets into a file that is leaving. */
  private queue<T>(job: () => Promise<T>): Promise<T> {
    const run = this.m_lastJob.then(job);
    this.m_lastJob = run.catch(() => undefined);
    return run;
  }

  /** Takes over what earlier runs left. Without it the storage writes, but never sends. */
  private async fill(): Promise<void> {
    this.__setState(LS_States.INITIALIZING);
    try {
      await this.createDirectory();
    } catch (error) {
      this.__setState(LS_States.NONE);
      this.m_log.warn(`Cannot create working directory for logs: ${(error as FileError).code}`);
    }
    try {
      const entries = await this.m_files.readDirectoryEntries(this.m_path);
      const logs = entries.filter(
        ({ isFile, name }) => isFile && name.startsWith(LogStorage.LOG_FILE_PREFIX),
      );
      const files = await Promise.all(logs.map(({ name }) => this.open(name).catch(() => undefined)));
      this.m_frozenFiles = files.filter((file) => !!file).sort((one, other) => one.logId - other.logId);
      this.m_currentFile = this.m_frozenFiles.pop();
    } catch (error) {
      this.__setState(LS_States.NONE);
      this.m_log.warn(`Cannot read directory with files: ${(error as FileError).code}`);
      return;
    }
    this.countTotalSize();
    this.__setState(LS_States.IDLING);
    this.m_created.resolve();
    if (this.m_autoSend) this.prepareSending(LogStorage.SEND_TIMEOUT);
  }

  private async createDirectory(): Promise<void> {
    const names = this.m_path.split('/').filter(Boolean);
    for (const index of names.keys()) await this.m_files.createDirectory(names.slice(0, index + 1).join('/'));
  }

  /** Nothing for a file that somebody else uses, such as another tab. */
  private async open(name: string, isNew = false): Promise<LogFile | undefined> {
    const path = `${this.m_path}${name}`;
    const release = await claim(path);
    if (!release) return undefined;
    try {
      const { fullPath, size } = await (isNew
        ? this.m_files.createFile(path)
        : this.m_files.getFileByPath(path));
      return { fullPath, logId: Number.parseInt(name.split('_')[1], 10) || 0, lastSize: size, release };
    } catch (error) {
      release();
      throw error;
    }
  }

  /** Files of the same millisecond would be one: the later gets the next. */
  private async createFile(time = now()): Promise<LogFile> {
    const name = `${LogStorage.LOG_FILE_PREFIX}_${time}${LogStorage.LOG_FILE_EXTENSION}`;
    try {
      return (await this.open(name, true)) ?? (await this.createFile(time + 1));
    } catch (error) {
      this.m_log.error(`Cannot create log file: ${this.m_path}${name}, error: ${(error as FileError).code}`);
      throw error;
    }
  }

  private async append(text: string): Promise<void> {
    this.m_currentFile ??= await this.createFile();
    const file = this.m_currentFile;
    try {
      await this.m_files.saveTextToFile(text, file.fullPath, undefined, true);
    } catch (error) {
      this.tellFailed('Не удалось записать в лог файл', file, error as FileError);
      throw error;
    }
    file.lastSize += text.length;
    this.countTotalSize();
    const isFull = file.lastSize > LogStorage.FREEZE_SIZE;
    if (isFull) await this.freeze();
    if (this.m_autoSend) this.prepareSending(isFull ? 0 : LogStorage.SEND_TIMEOUT);
  }

  /** The current file stays where no other can be made. */
  private async freeze(): Promise<void> {
    const next = await this.createFile().catch(() => undefined);
    if (!next) return;
    if (this.m_currentFile) this.m_frozenFiles.push(this.m_currentFile);
    this.m_currentFile = next;
  }

  private prepareSending(delay: number): void {
    if (this.m_created.state() === 'pending' || this.m_isSending) return;
    cancel(this.m_timer);
    if (!this.m_frozenFiles.length && !this.m_currentFile?.lastSize) {
      this.__setState(LS_States.IDLING);
      return;
    }
    this.__setState(LS_States.PREPARE_SENDING);
    this.m_timer = after(delay, () => void this.sendNext());
  }

  /** One file at a time; the rest follows after a pause. */
  private async sendNext(): Promise<void> {
    this.m_isSending = true;
    const file = await this.queue(() => this.chooseFile());
    if (file) {
      this.__setState(LS_States.SENDING);
      await this.sendFile(file);
    }
    this.m_isSending = false;
    this.prepareSending(LogStorage.SEND_TIMEOUT);
  }

  /** The oldest file. Where there is only one and no other can be made, the next text has to make its own. */
  private async chooseFile(): Promise<LogFile | undefined> {
    if (this.m_currentFile?.lastSize) {
      await this.freeze();
      if (!this.m_frozenFiles.length) {
        this.m_frozenFiles.push(this.m_currentFile);
        this.m_currentFile = undefined;
      }
    }
    return this.m_frozenFiles[0];
  }

  private async sendFile(file: LogFile): Promise<void> {
    let text: string;
    try {
      text = await this.m_files.readTextFromFile(file.fullPath);
    } catch (error) {
      this.tellFailed('Не удалось прочитать лог файл', file, error as FileError);
      this.__setLastSendError(error as FileError);
      if ((error as FileError).code === FileErrorCode.NOT_FOUND) {
        this.forget(file);
        this.countTotalSize();
        file.release();
      } else this.putLast(file);
      return;
    }
    const error = text ? await this.sendText(text, file) : null;
    this.__setLastSendError(error);
    if (!error) void this.remove(file).catch(() => undefined);
    else if (isRefused(error)) this.putLast(file);
  }

  /** The others need not wait for a file that can't be read now, or that the server refuses. */
  private putLast(file: LogFile): void {
    this.m_frozenFiles.sort((one, other) => Number(one === file) - Number(other === file));
  }

  private sendText(text: string, { fullPath }: LogFile): Promise<SendError | null> {
    this.m_log.trace(`send ${fullPath}, ${text.length}`);
    return new Promise((resolve) => {
      this.m_sendOverHttpFunc(text)
        .done(() => {
          this.__setLastSendTime(now());
          resolve(null);
        })
        .fail((...[, , code, message]: RequestFailure) => {
          const reason = [code, message].filter(Boolean).join(' ');
          this.m_log.error(
            `Не удалось отправить на сервер лог файл на сервер: ${fullPath}, url: ${urls.POD_RECEIVER_URL}, error: ${reason}`,
          );
          resolve({ code, message });
        });
    });
  }

  private async remove(file: LogFile): Promise<void> {
    this.forget(file);
    this.countTotalSize();
    try {
      await this.m_files.deleteFile(file.fullPath);
    } catch (error) {
      this.tellFailed('Не удалось удалить лог файл', file, error as FileError);
      throw error;
    } finally {
      file.release();
    }
  }

  private forget(file: LogFile): void {
    this.m_frozenFiles = this.m_frozenFiles.filter((one) => one !== file);
    if (file === this.m_currentFile) this.m_currentFile = undefined;
  }

  private getFiles(): LogFile[] {
    return [...this.m_frozenFiles, ...(this.m_currentFile ? [this.m_currentFile] : [])];
  }

  private countTotalSize(): void {
    this.__setTotalSize(this.getFiles().reduce((size, { lastSize }) => size + lastSize, 0));
  }

  private tellFailed(what: string, { fullPath }: LogFile, { code }: FileError): void {
    this.m_log.error(`${what}: ${fullPath}, error: ${code}`);
  }
}
