import { type Outcome, rejected } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { ICommand } from '#core/trackers/commands/user/ICommand';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';

/** What a command does, and the button that sends it. */
export class TrackerCommandSendControl extends BaseUIControl {
  static {
    Classes.createClass(TrackerCommandSendControl, 'core.ui.TrackerCommandSendControl');
  }

  private m_command?: ICommand;

  getCommand(): ICommand | undefined {
    return this.m_command;
  }

  setCommand(command: ICommand | undefined): void {
    this.m_command = command;
    this.ui<Label>('nameLabel')!.setText(command?.getName() ?? '');
    this.ui<Label>('descLabel')!.setText(command?.getDescription() ?? '');
  }

  /** No command stays for a tracker that it is not meant for. */
  setTracker(tracker: ITracker | null): void {
    if (tracker?.getImei() !== this.m_command?.getImei()) this.setCommand(undefined);
  }

  send(): Outcome<unknown[], RequestFailure | []> {
    return this.m_command?.send() ?? rejected();
  }
}

export type ITrackerCommandSendControl = TrackerCommandSendControl;
