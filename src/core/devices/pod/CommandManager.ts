import { CallbackList } from '#core/base/CallbackList';
import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Log } from '#core/debug/Log';
import type { IBluetooth } from '#core/net/bluetooth/le/IBluetooth';
import { hvAjax, type Request } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import type { XmlRecord } from '#core/utils/xml2json';
import { pod } from '#libs/aes';
import { after, cancel } from '#platform/clock';
import type { ACTIVATION_STATUSES } from './ACTIVATION_STATUSES';
import { Command } from './Command';
import { CommandHelper } from './CommandHelper';
import { ERROR_CODES, type ErrorRecord, Errors, type LinkOutcome, SOURCES } from './Errors';
import { FotaCommand } from './FotaCommand';
import { FWUpdater } from './FWUpdater';
import type { CommandDesc, ICommand } from './ICommand';
import type { FrameListener, ICommandManager, SavePacket, SendOptions } from './ICommandManager';
import { KNOWN_DESCS, TYPE_STATUS } from './KNOWN_DESCS';
import type { R7Device } from './R7Device';
import { R7LogInfo } from './R7LogInfo';
import { R7LogPacketInfo } from './R7LogPacketInfo';
import type { R7Parameter } from './R7Parameter';
import { R7VersionInfo } from './R7VersionInfo';

/** Longer than any short id of a service that the Bluetooth standard itself defines. */
const SHORT_ID_LENGTH = 4;
const KEY = /^[\da-f]{32}$/i;

/** Until the tracker speaks to who has subscribed, in milliseconds. */
const SUBSCRIBING_TIME = 1000;

/** The byte of a frame that says over which way it travels. */
const TYPE_OFFSET = 3;
const TYPE_HTTP = 0x99;

type Download = Deferred<[], [error: ErrorRecord]>;
type Place = [address: string, service: string, characteristic: string];

const fail = (code: string, message?: unknown): ErrorRecord =>
  Errors.createError(SOURCES.COMMAND_MANAGER, code, message);

/** The data of an answer, which must have so many bytes. */
function getData(answer: ICommand, size: number): readonly number[] {
  const data = answer.getData() ?? [];
  if (data.length < size) throw new Error('The answer is too short');
  return data;
}

function read<T>(reader: () => T): LinkOutcome<[T]> {
  try {
    return resolved(reader());
  } catch (error) {
    const record = fail(ERROR_CODES.BAD_FORMAT, error);
    Log.error(record, 'CommandManager');
    return rejected(record);
  }
}

/** The frame that stands in a hexadecimal text; fails where there is none. */
export function parseFrame(text: string): Command {
  const bytes = CommandManager.strToPacket(text);
  const update = FotaCommand.isFotaCommand(bytes);
  if (update) return update;
  const command = new Command();
  if (!command.parsePacket(bytes)) throw new Error('This is no whole frame');
  return command;
}

const readTime = (answer: ICommand): LinkOutcome<[answer: ICommand, time: Date]> =>
  read(() => CommandHelper.dataToDate(getData(answer, 4))).then((time) => resolved(answer, time));

/** Asks the selected R7 over Bluetooth, and hears its answers and reports. */
export class CommandManager implements ICommandManager {
  static {
    Classes.createClass(CommandManager, 'core.devices.pod.CommandManager');
  }

  static readonly WAIT_ANSWER_TIME = 10_000;
  static readonly UPDATE_FIRMWARE_TIMEOUT = 1200;

  private readonly m_log = Log.createTaggedLogger('CommandManager');
  private m_r7Device: R7Device | null = null;
  private readonly m_frameListeners = new CallbackList<[frame: ICommand]>();
  private readonly m_errorListeners = new CallbackList<[error: unknown]>();
  private m_subscription?: Outcome;
  /** What the tracker is saying. */
  private m_frame?: FotaCommand;
  private m_updateFirmwareTimeout = CommandManager.UPDATE_FIRMWARE_TIMEOUT;
  private m_update?: FWUpdater;
  private m_download?: Download;

  constructor(private readonly m_bluetooth: IBluetooth) {}

  /** The bytes of a hexadecimal text, in which blanks may stand; fails for any other. */
  static strToPacket(text: string): number[] {
    const digits = text.replace(/\s/g, '');
    if (/[^\da-f]/i.test(digits)) throw new Error('This is no hexadecimal text');
    return (digits.match(/..?/g) ?? []).map((byte) => Number.parseInt(byte, 16));
  }

  getBluetooth(): IBluetooth {
    return this.m_bluetooth;
  }

  getR7Device(): R7Device | null {
    return this.m_r7Device;
  }

  setR7Device(device: R7Device | null): void {
    this.m_r7Device = device;
  }

  getTime(): LinkOutcome<[answer: ICommand, time: Date]> {
    return this.ask(Command.create(KNOWN_DESCS.TIME_SYNC_GET), KNOWN_DESCS.TIME_SYNC_ANSWER).then(readTime);
  }

  setTime(time: Date): LinkOutcome<[answer: ICommand, time: Date]> {
    const command = Command.create(KNOWN_DESCS.TIME_SYNC_SET, CommandHelper.dateToData(time));
    return this.ask(command, KNOWN_DESCS.TIME_SYNC_ANSWER).then(readTime);
  }

  getTrip(): LinkOutcome<[answer: ICommand]> {
    return this.ask(Command.create(KNOWN_DESCS.TRIP_GET, [0]), KNOWN_DESCS.TRIP_STATUS);
  }

  getLogPos(): LinkOutcome<[answer: ICommand]> {
    return this.ask(Command.create(KNOWN_DESCS.LOG_POS_GET, [0]), KNOWN_DESCS.LOG_POS_STATUS);
  }

  ping(): LinkOutcome<[answer: ICommand]> {
    return this.ask(Command.create(KNOWN_DESCS.PING_GET), KNOWN_DESCS.PING_GET);
  }

  authorize(): LinkOutcome {
    const key = this.m_r7Device?.authKey ?? '';
    if (this.m_r7Device && !KEY.test(key))
      return rejected(fail(ERROR_CODES.NOT_AUTHORIZED, 'The device has no key'));
    return this.ask(Command.create(KNOWN_DESCS.ACCESS_REQUEST), KNOWN_DESCS.ACCESS_CHALLENGE)
      .then((challenge) => {
        const answer = [...(challenge.getData() ?? [])];
        pod.encrypt(CommandManager.strToPacket(key), answer);
        const command = Command.create(KNOWN_DESCS.ACCESS_CHALLENGE_RESPONSE, answer);
        return this.ask(command, KNOWN_DESCS.ACCESS_RESPONSE);
      })
      .then((response) =>
        response.getData()?.[0] ? resolved() : rejected(fail(ERROR_CODES.NOT_AUTHORIZED)),
      );
  }

  setFrame(text: string): LinkOutcome {
    return read(() => CommandManager.strToPacket(text)).then((bytes) => this.write(bytes));
  }

  getParameter(id: number, offset: number, size: number): LinkOutcome<[R7Parameter]> {
    return this.askForParameter(KNOWN_DESCS.PARAMETER_GET, id, offset, size);
  }

  setParameter(id: number, offset: number, values: readonly number[]): LinkOutcome<[R7Parameter]> {
    return this.askForParameter(KNOWN_DESCS.PARAMETER_SET, id, offset, values.length, values);
  }

  sendCommand(command: ICommand, options: SendOptions = {}): LinkOutcome<[answer: ICommand]> {
    const { handleError = true, omitDescType = false, onWritten } = options;
    const isAnswer = ({ id, type }: CommandDesc) => {
      const isError = id === KNOWN_DESCS.ERROR.id && type === KNOWN_DESCS.ERROR.type;
      return (
        (isError && handleError) || (id === command.getDesc()?.id && (omitDescType || type === TYPE_STATUS))
      );
    };
    return this.askFor(command, isAnswer, onWritten);
  }

  subscribeOnBluetooth(): LinkOutcome {
    return this.findValue('notify').then((...place) => {
      const subscription = this.m_bluetooth.subscribe(...place);
      this.m_subscription = subscription;
      this.m_frame = undefined;
      subscription.progress((_, bytes?: number[]) => {
        if (bytes && subscription === this.m_subscription) this.receive(bytes);
      });
      const subscribed = new Deferred<[], [error: ErrorRecord]>();
      subscription.fail((error) => subscribed.reject(error));
      after(SUBSCRIBING_TIME, () => subscribed.resolve());
      return subscribed.promise();
    });
  }

  unsubscribeOnBluetooth(): LinkOutcome {
    this.m_subscription = undefined;
    return this.findValue('notify').then((...place) => this.m_bluetooth.unsubscribe(...place));
  }

  subscribe(onFrame?: FrameListener, onError?: (error: unknown) => void): void {
    if (onFrame) this.m_frameListeners.addOnce(onFrame);
    if (onError) this.m_errorListeners.addOnce(onError);
  }

  unsubscribe(onFrame?: FrameListener, onError?: (error: unknown) => void): void {
    if (onFrame) this.m_frameListeners.remove(onFrame);
    if (onError) this.m_errorListeners.remove(onError);
  }

  sendOverHttp(command: ICommand, imei: string): Request<XmlRecord> {
    command.getPacket()[TYPE_OFFSET] = TYPE_HTTP;
    const data = command.getPacketHexString();
    this.m_log.trace(`sending packet: ${data}, imei: ${imei}`);
    return hvAjax(urls.POD_COMMAND_URL, { data: { transport: 'pod', device: 'kelt', imei, data } });
  }

  getUpdateFirmwareTimeout(): number {
    return this.m_updateFirmwareTimeout;
  }

  setUpdateFirmwareTimeout(timeout: number): void {
    this.m_updateFirmwareTimeout = timeout;
  }

  updateFirmware(image: ArrayLike<number>, needToRestart = false): LinkOutcome {
    this.m_update?.stop();
    const update = new FWUpdater(this, (command) => this.write(command.getPacket()), image);
    this.m_update = update;
    return update.start(needToRestart).always(() => {
      if (update === this.m_update) this.m_update = undefined;
    });
  }

  stopUpdatingFirmware(): LinkOutcome {
    this.m_update?.stop();
    const command = new FotaCommand();
    command.setDesc(KNOWN_DESCS.FOTA_SU_STOP);
    const stopped = new Deferred<[], [error: ErrorRecord]>();
    this.ask(command, KNOWN_DESCS.FOTA_SU_STOP_RESPONSE)
      .done(() => stopped.resolve())
      .fail((cause) => {
        const message = `Error during executing command: ${command}`;
        const code = ERROR_CODES.UPDATE_FIRMWARE_ERROR;
        stopped.reject(Errors.createError(SOURCES.COMMAND_MANAGER, code, message, cause));
      });
    return stopped.promise();
  }

  getActivationStatus(): LinkOutcome<[answer: ICommand]> {
    return this.ask(Command.createGetActivationStatusCommand(), KNOWN_DESCS.ACTIVATION_RESPONSE);
  }

  changeActivationStatus(
    oldStatus: ACTIVATION_STATUSES,
    newStatus: ACTIVATION_STATUSES,
  ): LinkOutcome<[answer: ICommand]> {
    return this.ask(Command.createActivationCommand(oldStatus, newStatus), KNOWN_DESCS.ACTIVATION_RESPONSE);
  }

  getVersion(): LinkOutcome<[R7VersionInfo]> {
    return this.ask(Command.create(KNOWN_DESCS.VERSION_GET), KNOWN_DESCS.VERSION_STATUS).then((answer) =>
      read(() => new R7VersionInfo(getData(answer, 9))),
    );
  }

  downloadLog(save: SavePacket): LinkOutcome {
    this.stopDownloadLog();
    const download: Download = new Deferred();
    this.m_download = download;
    fromPromise<void, ErrorRecord>(this.fetchLog(save, download))
      .done(() => download.resolve())
      .fail((error) => download.reject(error));
    return download.promise();
  }

  /** The download fails as cancelled, at once. */
  stopDownloadLog(): LinkOutcome {
    this.m_download?.reject(fail(ERROR_CODES.CANCELED));
    return resolved();
  }

  logInfo(): LinkOutcome<[R7LogInfo]> {
    return this.ask(Command.create(KNOWN_DESCS.LOG_INFO_GET), KNOWN_DESCS.LOG_INFO_STATUS).then((answer) =>
      read(() => new R7LogInfo(getData(answer, 12))),
    );
  }

  /** Packet after packet: the receipt for one asks for the next, and the tracker forgets what it has a receipt for. */
  private async fetchLog(save: SavePacket, download: Download): Promise<void> {
    let request = Command.create(KNOWN_DESCS.LOG_SLDU);
    while (download.state() === 'pending') {
      const packet = await this.ask(request, KNOWN_DESCS.LOG_LD);
      const info = await read(() => new R7LogPacketInfo(getData(packet, 4)));
      if (download.state() !== 'pending') return;
      this.m_log.trace(`LOG_LD: ${info}`);
      const size = CommandHelper.toLittleEndian(info.size, 2);
      request = Command.create(KNOWN_DESCS.LOG_LDA, [info.handle, ...size]);
      if (!info.size) {
        this.write(request.getPacket());
        this.m_log.trace('download log complete!');
        return;
      }
      await save(packet);
      download.notify(packet, info);
    }
  }

  private askForParameter(
    desc: CommandDesc,
    ...fields: [id: number, offset: number, size: number, values?: readonly number[]]
  ): LinkOutcome<[R7Parameter]> {
    const command = Command.create(desc);
    Command.fillParameterCommand(command, ...fields);
    return this.ask(command, KNOWN_DESCS.PARAMETER_RESPONSE, KNOWN_DESCS.ERROR).then((answer) =>
      answer.getDesc() === KNOWN_DESCS.ERROR
        ? rejected(fail(ERROR_CODES.ERROR_RESPONSE))
        : read(() => Command.parseParameterCommand(answer)),
    );
  }

  private ask(command: ICommand, ...answers: CommandDesc[]): LinkOutcome<[answer: ICommand]> {
    return this.askFor(command, (desc) => answers.includes(desc));
  }

  private askFor(
    command: ICommand,
    isAnswer: (desc: CommandDesc) => boolean,
    onWritten: () => void = () => undefined,
  ): LinkOutcome<[answer: ICommand]> {
    const answer = new Deferred<[ICommand], [error: ErrorRecord]>();
    const onFrame = (frame: ICommand): void => {
      const desc = frame.getDesc();
      if (desc && isAnswer(desc)) answer.resolve(frame);
    };
    this.m_frameListeners.add(onFrame);
    const timer = after(CommandManager.WAIT_ANSWER_TIME, () =>
      answer.reject(fail(ERROR_CODES.OPERATION_TIMEOUT)),
    );
    answer.always(() => {
      cancel(timer);
      this.m_frameListeners.remove(onFrame);
    });
    this.write(command.getPacket())
      .done(onWritten)
      .fail((error) => answer.reject(error));
    return answer.promise();
  }

  private write(bytes: readonly number[]): LinkOutcome {
    return this.findValue('write').then((...place) => {
      this.m_log.trace(`writing bytes: ${CommandHelper.arrayToHexStr(bytes, ' ')}`);
      return this.m_bluetooth.write(...place, bytes);
    });
  }

  /** Where the tracker speaks, and where it listens: among the services that no standard defines. */
  private findValue(ability: 'notify' | 'write'): LinkOutcome<Place> {
    const address = this.m_r7Device?.macAddressOrUuiD;
    if (!address) return rejected(fail(ERROR_CODES.NOT_SELECTED_DEVICE));
    for (const { id, characteristics } of this.m_bluetooth.getDiscoveringResult() ?? []) {
      const found = characteristics.find(({ properties }) => properties?.[ability]);
      if (found && (ability === 'notify' || id.length > SHORT_ID_LENGTH))
        return resolved(address, id, found.id);
    }
    return rejected(fail(ERROR_CODES.DISCOVER_FIRST));
  }

  private receive(bytes: readonly number[]): void {
    this.m_log.trace(`reading bytes: ${CommandHelper.arrayToHexStr(bytes, ' ')}`);
    if (!this.m_frame || Command.getIsNewCommand(bytes)) this.m_frame = new FotaCommand();
    const frame = this.m_frame;
    try {
      if (!frame.parsePacket(bytes)) return;
    } catch (error) {
      this.m_errorListeners.fire(error);
      return;
    }
    this.m_frame = undefined;
    if (!this.m_update) this.m_log.trace(`Got new Packet: ${frame}`);
    this.m_frameListeners.fire(frame);
  }
}
