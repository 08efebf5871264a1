import { Deferred, type Outcome } from '#core/base/Deferred';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { HashTable } from '#core/system/HashTable';
import { BaseCommandManager, type CommandsReply } from '#core/trackers/commands/BaseCommandManager';
import { toList } from '#core/utils/toList';
import { Command } from './Command';
import type { ICommand } from './ICommand';
import type { ICommandManager } from './ICommandManager';

/** The commands that the service lets the user send to each of his trackers. */
export class CommandManager
  extends BaseCommandManager<IHashTableCollection<ICommand>>
  implements ICommandManager
{
  static {
    Classes.createClass(CommandManager, 'core.trackers.commands.user.CommandManager');
  }

  private readonly m_dfdLoadedByImei = new HashTable<Deferred<[], RequestFailure>>();

  override checkLoaded(imei?: string): Outcome<[], RequestFailure> {
    return imei === undefined ? super.checkLoaded() : this.getLoaded(imei).promise();
  }

  override loadByImei(imei: string): Outcome<[], RequestFailure> {
    return super.loadByImei(imei).done(() => this.getLoaded(imei).resolve());
  }

  protected override getUrl(): string {
    return urls.USER_COMMANDS_URL;
  }

  /** Commands that are still listed keep their records. A reply without a list changes nothing. */
  protected override onTrackerCommandsLoaded({ commands }: CommandsReply, imei: string): void {
    const known = getOrAdd(this.m_commands, imei, () => new HashTableCollection());
    const entries = toList(commands?.command);
    if (!entries.length) return;
    changeAtOnce(known, () => {
      updateRecords(
        known,
        entries.map((entry, priority) => ({ ...entry, priority })),
        { getKey: ({ id }) => id, make: () => new Command() },
      );
      for (const command of known.toArray()) this.assign(command, imei);
    });
  }

  private getLoaded(imei: string): Deferred<[], RequestFailure> {
    return getOrAdd(this.m_dfdLoadedByImei, imei, () => new Deferred());
  }
}
