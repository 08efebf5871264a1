import { Deferred, type Outcome, resolved, when } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { Consts } from '#core/consts/Consts';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Images } from '#core/resources/Images';
import { Classes } from '#core/system/Classes';
import type { ITrackerManager } from '#core/trackers/ITrackerManager';
import { OwnedManager } from '#core/user/OwnedManager';
import { type Listed, toList } from '#core/utils/toList';
import type { CommandEntry, ICommand } from './user/ICommand';

export interface CommandsReply<Entry = CommandEntry> {
  commands?: { command?: Listed<Entry> };
}

interface AllCommandsReply {
  tracker?: Listed<CommandsReply & { imei: string }>;
}

/** The commands that the service lets somebody send to each of the user's trackers, as a list for each. */
export abstract class BaseCommandManager<Commands> extends OwnedManager {
  static {
    Classes.createClass(BaseCommandManager, 'core.trackers.commands.BaseCommandManager');
  }

  /** Without commands nothing is asked for, and every list is empty. */
  static readonly COMMANDS_ENABLED: boolean = true;

  static {
    Consts.copyTo(BaseCommandManager);
  }

  protected m_commands = new HashTableCollection<Commands>();
  private readonly m_dfdLoaded = new Deferred<[], RequestFailure>();
  private m_trackerManager?: ITrackerManager;

  override setParams({ trackerManager = this.m_trackerManager }: { trackerManager?: ITrackerManager }): void {
    this.m_trackerManager = trackerManager;
  }

  getCollection(): IHashTableCollection<Commands> {
    return this.m_commands;
  }

  getCommandsEnabled(): boolean {
    return BaseCommandManager.COMMANDS_ENABLED;
  }

  checkLoaded(): Outcome<[], RequestFailure> {
    return this.m_dfdLoaded.promise();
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

  loadByImei(imei: string): Outcome<[], RequestFailure> {
    return this.request<CommandsReply>({ imei }).then((reply) => this.onTrackerCommandsLoaded(reply, imei));
  }

  /** Where the service tells the commands. */
  protected abstract getUrl(): string;

  protected abstract onTrackerCommandsLoaded(reply: CommandsReply, imei: string): void;

  protected assign(command: ICommand, imei: string): void {
    command.setImei(imei);
    command.setIcons(Images.get(`Command${command.getCodeName()}`, 'CommandDefault') ?? undefined);
  }

  private request<Reply extends object>(fields?: {
    imei: string;
  }): Outcome<[Reply, ...unknown[]], RequestFailure> {
    if (!this.getCommandsEnabled()) return resolved({} as Reply);
    return this.askService<Reply>(this.getUrl(), fields);
  }
}
