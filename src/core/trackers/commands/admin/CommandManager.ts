import { Collection } from '#core/collections/Collection';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { BaseCommandManager, type CommandsReply } from '#core/trackers/commands/BaseCommandManager';
import { toList } from '#core/utils/toList';
import { Command, type CommandEntry } from './Command';

/** The commands that the service lets an administrator send to each of the user's trackers. */
export class CommandManager extends BaseCommandManager<Collection<Command>> {
  static {
    Classes.createClass(CommandManager, 'core.trackers.commands.admin.CommandManager');
  }

  private m_selectedCommand?: Command;

  /** The one that a page shows after another has chosen it. */
  getSelectedCommand(): Command | undefined {
    return this.m_selectedCommand;
  }

  setSelectedCommand(command: Command | undefined): void {
    this.m_selectedCommand = command;
  }

  protected override getUrl(): string {
    return urls.ADMIN_COMMANDS_URL;
  }

  /** Each load makes new records: none keeps the values of the last time. */
  protected override onTrackerCommandsLoaded({ commands }: CommandsReply<CommandEntry>, imei: string): void {
    const list = getOrAdd(this.m_commands, imei, () => new Collection());
    changeAtOnce(list, () => {
      list.removeAllItems();
      for (const [priority, entry] of toList(commands?.command).entries()) {
        const command = new Command();
        command.loadFromData({ ...entry, priority });
        this.assign(command, imei);
        list.push(command);
      }
    });
  }
}

export type ICommandManager = CommandManager;
