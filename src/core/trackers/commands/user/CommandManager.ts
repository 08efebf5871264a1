import { Deferred, type Outcome, resolved, when } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { Consts } from '#core/consts/Consts';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Images } from '#core/resources/Images';
import { Classes } from '#core/system/Classes';
import { HashTable } from '#core/system/HashTable';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import type { IUser } from '#core/user/IUser';
import { OwnedManager } from '#core/user/OwnedManager';
import { type Listed, toList } from '#core/utils/toList';
import { Command } from './Command';
import type { CommandEntry, ICommand } from './ICommand';
import type { ICommandManager } from './ICommandManager';

interface CommandsReply {
  commands?: { command?: Listed<CommandEntry> };
}

interface AllCommandsReply {
  tracker?: Listed<CommandsReply & { imei: string }>;
}

type Commands = IHashTableCollection<ICommand>;

/** The commands that the service lets the user send to each of his trackers. */
export class CommandManager extends OwnedManager implements ICommandManager {
  static {
    Classes.createClass(CommandManager, 'core.trackers.commands.user.CommandManager');
  }

  /** Without commands nothing is asked for, and every list is empty. */
  static readonly COMMANDS_ENABLED: boolean = true;

  static {
    Consts.copyTo(CommandManager);
  }

  private m_commands = new HashTableCollection<Commands>();
  private readonly m_dfdLoaded = new Deferred<[], RequestFailure>();
  private readonly m_dfdLoadedByImei = new HashTable<Deferred<[], RequestFailure>>();
  private m_user?: IUser;
  private m_trackerManager?: ITrackerManager;

  setParams({
    user = this.m_user,
    trackerManager = this.m_trackerManager,
  }: Parameters<ICommandManager['setParams']>[0]): void {
    this.m_user = user;
    this.m_trackerManager = trackerManager;
  }

  getCollection(): IHashTableCollection<Commands> {
    return this.m_commands;
  }

  getCommandsEnabled(): boolean {
    return CommandManager.COMMANDS_ENABLED;
  }

  checkLoaded(imei?: string): Outcome<[], RequestFailure> {
    return (imei === undefined ? this.m_dfdLoaded : this.getLoaded(imei)).promise();
  }

  load(): Outcome<[], RequestFailure> {
    return this.request<AllCommandsReply>().then(({ tracker }) => {
      this.m_commands = new HashTableCollection();
      for (const { imei, ...reply } of toList(tracker)) this.onTrackerCommandsLoaded(reply, imei);
      this.m_dfdLoaded.resolve();
    });
  }

  loadPerTrackerCommands(): void {
    const trackers = this.m_trackerManager?.getTrackers().toArray() ?? [];
    const loads = trackers.map((tracker) => this.loadByImei(tracker.getImei()));
    when(...loads).done(() => this.m_dfdLoaded.resolve());
  }

  loadByImei(imei: string): Outcome<unknown[], RequestFailure> {
    return this.request<CommandsReply>({ imei }).done((reply) => {
      this.onTrackerCommandsLoaded(reply, imei);
      this.getLoaded(imei).resolve();
    });
  }

  /** Commands that are still listed keep their records. A reply without a list changes nothing. */
  onTrackerCommandsLoaded({ commands }: CommandsReply, imei: string): void {
    const known = this.m_commands.getItem(imei) ?? new HashTableCollection<ICommand>();
    this.m_commands.addItem(imei, known);
    const entries = toList(commands?.command);
    if (!entries.length) return;
    changeAtOnce(known, () => {
      updateRecords(
        known,
        entries.map((entry, priority) => ({ ...entry, priority })),
        { getKey: ({ id }) => id, make: () => new Command() },
      );
      known.forEach((command) => {
        command.setImei(imei);
        command.setIcons(Images.get(`Command${command.getCodeName()}`, 'CommandDefault') ?? undefined);
      });
    });
  }

  private request<Reply extends object>(fields?: {
    imei: string;
  }): Outcome<[Reply, ...unknown[]], RequestFailure> {
    if (!CommandManager.COMMANDS_ENABLED) return resolved({} as Reply);
    const data = { sessionid: this.m_user?.getSessionId(), ...fields };
    return this.whileInUse(hvAjax<Reply>(urls.USER_COMMANDS_URL, { data }));
  }

  private getLoaded(imei: string): Deferred<[], RequestFailure> {
    const loaded = this.m_dfdLoadedByImei.getItem(imei) ?? new Deferred<[], RequestFailure>();
    this.m_dfdLoadedByImei.addItem(imei, loaded);
    return loaded;
  }
}
