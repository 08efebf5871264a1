import { ApplicationEvent } from '#core/application/IApplication';
import { fromPromise } from '#core/base/fromPromise';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import type { IR7Connector } from '#core/devices/pod/IR7Connector';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { hvAjax, type Request } from '#core/net/hvAjax';
import { urls } from '#core/net/urls';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { readJson } from '#core/utils/readJson';
import { Task } from '#core/utils/Task';
import type { HttpExchange } from '#platform/http';
import { AnswerStatuses } from './AnswerStatuses';
import { type QueuedFrame, ServerCommand } from './ServerCommand';

const LOAD_COMMANDS_TEMPLATE = 'commands/check/:{imei}?={count}';
const SEND_COMMAND_RESULTS_TEMPLATE = 'commands/:{id}?command[sent]={isSent}&command[replied]={isReplied}';
const LOAD_COMMANDS_COUNT = 5;

/** What the service is to hear of a frame. */
interface CommandResult {
  id: string | number;
  /** Whether the tracker has replied. */
  r: boolean;
  /** A frame that can't be read is never sent. */
  isUnsent: boolean;
  /** The service no longer names the frame. */
  isGone?: boolean;
}

/** Lists by IMEI that outlast the application. */
type Lists<T> = Record<string, T[]>;

/**
 * Takes frames that wait at the service to the selected R7, one at a time, and tells the service what became of
 * them. It does so while the connector's service runs.
 */
export class ServerCommandManager {
  static {
    Classes.createClass(ServerCommandManager, 'core.devices.pod.server.ServerCommandManager');
  }

  static readonly LOAD_COMMANDS_APP_FOREGROUND_TIMEOUT = 60_000;
  static readonly LOAD_COMMANDS_APP_BACKGROUND_TIMEOUT = 3_600_000;

  private readonly m_storage = LocalStorage.createTaggedStorage('ServerCommandManager');
  private readonly m_commands = this.load<QueuedFrame>('commands');
  private readonly m_results = this.load<CommandResult>('commandResults');
  private readonly m_task = new Task({
    func: () => fromPromise(this.runCycle()),
    timeout: ServerCommandManager.LOAD_COMMANDS_APP_FOREGROUND_TIMEOUT,
  });
  private m_isStarted = false;

  constructor(
    private readonly m_connector: IR7Connector,
    private readonly m_logStorage: ILogStorage,
  ) {
    const onChange = () => this.updatePolling();
    appDomain.app.on(ApplicationEvent.BACKGROUND_MODE_CHANGED, onChange);
    WatchHelper.addWatch('get_service_isRunning', m_connector, onChange);
  }

  getIsStarted(): boolean {
    return this.m_isStarted;
  }

  start(): void {
    this.m_isStarted = true;
    this.updatePolling();
  }

  stop(): void {
    this.m_isStarted = false;
    this.updatePolling();
  }

  private updatePolling(): void {
    const { LOAD_COMMANDS_APP_BACKGROUND_TIMEOUT, LOAD_COMMANDS_APP_FOREGROUND_TIMEOUT } =
      ServerCommandManager;
    const isCovered = appDomain.app.getIsBackgroundModeActive();
    this.m_task.setTimeout(
      isCovered ? LOAD_COMMANDS_APP_BACKGROUND_TIMEOUT : LOAD_COMMANDS_APP_FOREGROUND_TIMEOUT,
    );
    if (this.m_isStarted && this.m_connector.get_service_isRunning()) this.m_task.start();
    else this.m_task.stop();
  }

  private async runCycle(): Promise<void> {
    const imei = this.m_connector.getSelectedDevice()?.imei;
    if (!imei) return;
    await this.fetchCommands(imei);
    await this.relayNext(imei);
    await this.sendResults();
  }

  private async fetchCommands(imei: string): Promise<void> {
    const path = format(LOAD_COMMANDS_TEMPLATE, {
      imei: encodeURIComponent(imei),
      count: LOAD_COMMANDS_COUNT,
    });
    const loaded = await Promise.resolve(ask<(QueuedFrame | null)[]>(path)).catch(() => null);
    if (!Array.isArray(loaded)) return;
    const queue = this.m_commands[imei] ?? [];
    const results = this.m_results[imei] ?? [];
    for (const result of results) result.isGone = !loaded.some((frame) => frame?.id === result.id);
    const known = new Set([...queue, ...results].map(({ id }) => id));
    for (const frame of loaded) {
      if (!frame?.id || known.has(frame.id)) continue;
      known.add(frame.id);
      queue.push(frame);
    }
    this.m_commands[imei] = queue;
    this.save();
  }

  private async relayNext(imei: string): Promise<void> {
    const [frame, ...others] = this.m_commands[imei] ?? [];
    // The user may have selected another vehicle meanwhile.
    if (!frame || this.m_connector.getSelectedDevice()?.imei !== imei) return;
    const command = new ServerCommand();
    command.loadFromData(frame);
    const isReadable = !!command.getSendingCommand();
    if (isReadable) await command.sendToDevice(this.m_connector);
    if (isReadable && command.getAnswerStatus() === AnswerStatuses.NONE) return;

    const answer = command.getAnswerCommand();
    if (answer) this.m_logStorage.savePacket(answer, answer.getImei() ?? imei);
    const result = { id: frame.id, r: !!answer, isUnsent: !isReadable };
    this.m_results[imei] = [...(this.m_results[imei] ?? []), result];
    this.m_commands[imei] = others;
    this.save();
  }

  /**
   * Those of other trackers too. One that the service refuses waits for the next time, unless it was heard before and
   * only its answer got lost; without an answer all do.
   */
  private async sendResults(): Promise<void> {
    for (const [imei, results] of Object.entries(this.m_results)) {
      for (const result of results) {
        const { id, r: isReplied, isUnsent } = result;
        const values = { id: encodeURIComponent(id), isSent: !isUnsent, isReplied };
        try {
          await ask(format(SEND_COMMAND_RESULTS_TEMPLATE, values), 'PUT');
        } catch (response) {
          const { status = 0 } = (response as HttpExchange | undefined) ?? {};
          if (!status) return;
          if (status >= 500 || !result.isGone) continue;
        }
        this.m_results[imei] = this.m_results[imei].filter((one) => one !== result);
        this.save();
      }
    }
  }

  private load<T>(key: string): Lists<T> {
    return readJson(this.m_storage.getItem(key)) ?? {};
  }

  private save(): void {
    for (const lists of [this.m_commands, this.m_results])
      for (const [imei, list] of Object.entries(lists)) if (!list.length) delete lists[imei];
    this.m_storage.setItem('commands', JSON.stringify(this.m_commands));
    this.m_storage.setItem('commandResults', JSON.stringify(this.m_results));
  }
}

const ask = <Reply>(path: string, type?: 'PUT'): Request<Reply> =>
  hvAjax(urls.POD_SERVER_COMMANDS_URL + path, { type, dataType: 'json' });

export type IServerCommandManager = ServerCommandManager;
