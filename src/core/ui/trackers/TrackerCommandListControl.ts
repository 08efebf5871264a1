import { type Outcome, resolved } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ICommand } from '#core/trackers/commands/user/ICommand';
import type { ITracker } from '#core/trackers/ITracker';
import type { IPage } from '#core/ui/common/IPage';
import { setOptions } from '#core/ui/common/optionSets';
import { getIconCss, TrackerListControl } from './TrackerListControl';

/** The page that shows a command and sends it. */
export interface CommandPage extends IPage {
  setCommand(command: ICommand): void;
  sendCommand(): void;
}

/** The command that activates a vehicle; it is sent from where the user is. */
const ACTIVATION_ID = '1163';

/** The commands that the user can send to a tracker. A tap on one leads to where it is sent. */
export class TrackerCommandListControl extends TrackerListControl<ICommand> {
  static {
    Classes.createClass(TrackerCommandListControl, 'core.ui.TrackerCommandListControl');
    setOptions(TrackerCommandListControl, { default: { css: 'halvern-CommandList' } });
  }

  protected override m_getKey = (command: ICommand) => command.getId();

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderCommand);
    this.getList().onChosen((command) => this.onCommandSelected(command));
  }

  /** What is listed of one tracker's commands says nothing about those of another. */
  override setTracker(tracker: ITracker | null): void {
    const isAnother = tracker !== this.getTracker();
    super.setTracker(tracker);
    if (isAnother) this.setFilter();
  }

  /** Asks the service for the commands or, with `noReload`, only if there is no list yet. */
  override load(noReload = false): Outcome<unknown[], RequestFailure> {
    if (!noReload || !this.findCommands())
      return this.showLater(
        appDomain.app.getCommandManager().loadByImei(this.getTracker()!.getImei()),
        () => this.findCommands()!,
      );
    this.fill();
    return resolved();
  }

  /** Lists the commands that are loaded already. */
  fill(): void {
    this.show(this.findCommands() ?? []);
  }

  private findCommands(): readonly ICommand[] | undefined {
    const commands = appDomain.app.getCommandManager().getCollection();
    return commands.getItem(this.getTracker()!.getImei())?.toArray();
  }

  private onCommandSelected(command: ICommand): void {
    const container = this.findPageContainer();
    const page = container?.getPage<CommandPage>('trackerCommandSendPage');
    if (!page) return;
    page.setCommand(command);
    if (command.getId() !== ACTIVATION_ID) container?.setActivePage(page);
    else
      appDomain.app
        .getUIManager()
        .confirm(Strings.get('COMMAND_SENDING', command), Strings.get('ATTENTION'))
        .done(() => page.sendCommand());
  }
}

function renderCommand(command: ICommand, $row: JQuery): void {
  const codeName = command.getCodeName();
  $row.find('#icon').attr('class', getIconCss(command.getIcons()));
  $row.find('#name').text((codeName && Strings.getWord(codeName)) || (command.getName() ?? ''));
}

export type ITrackerCommandListControl = TrackerCommandListControl;
