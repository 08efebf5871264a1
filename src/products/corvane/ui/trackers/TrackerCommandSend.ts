import { Classes } from '#core/system/Classes';
import type { ICommand } from '#core/trackers/commands/user/ICommand';
import { Page } from '#core/ui/common/Page';
import { tellFailure } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import type { CommandPage } from '#core/ui/trackers/TrackerCommandListControl';
import type { TrackerCommandSendControl } from '#core/ui/trackers/TrackerCommandSendControl';
import { pause } from '#core/utils/pause';

/** Milliseconds in which the event of a command reaches the list of events. */
const EVENT_DELAY = 100;

/** The screen on which the user reads what a command does, and sends it. */
export class TrackerCommandSend extends Page<TrackerCommandSendControl> implements CommandPage {
  static {
    Classes.createClass(TrackerCommandSend, 'products.corvane.ui.TrackerCommandSend');
  }

  /** Those on their way: a second tap sends none again. */
  private readonly m_sent = new Set<ICommand>();
  private readonly m_wait = new Wait(this, '#sendButton');

  override onCreated(): void {
    super.onCreated();
    this.ui('sendButton')!.on('vclick', () => this.sendCommand());
  }

  /** Another tracker has taken the command away. */
  protected override getTopic(): unknown {
    return this.getControl().getCommand();
  }

  setCommand(command: ICommand): void {
    this.getControl().setCommand(command);
  }

  /** Sends the command from whichever page is shown. What came of it stands among the events. */
  sendCommand(): void {
    const page = this.findPageContainer()?.getActivePage();
    const command = this.getControl().getCommand();
    if (!page || !command || this.m_sent.has(command)) return;
    this.m_sent.add(command);
    const sent = this.getControl()
      .send()
      .then(() => pause(EVENT_DELAY))
      .always(() => this.m_sent.delete(command))
      .fail((...failure) => tellFailure(failure, { textId: 'SEND_COMMAND_ERROR' }));
    const led = page.whenHere(sent, page === this ? this.m_wait : new Wait(page));
    // The page for the activation waits for its success itself.
    if (page.getId() !== 'trackerActivationPage')
      led.done(() => {
        if (command === this.getControl().getCommand()) this.goToPage('trackerEventListPage');
      });
  }
}

export type ITrackerCommandSend = TrackerCommandSend;
