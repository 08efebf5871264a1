import type { Outcome } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { ActivationStatus } from '#core/trackers/profiles/ActivationStatus';
import { ActivationTask } from '#core/trackers/profiles/ActivationTask';
import type { PageMove } from '#core/ui/common/IPage';
import type { Label } from '#core/ui/common/Label';
import { Page } from '#core/ui/common/Page';
import { tellUser } from '#core/ui/common/tellUser';
import type { TrackerCommandListControl } from '#core/ui/trackers/TrackerCommandListControl';

/**
 * The screen for a tracker that is not activated yet: the user sends it the command, and as soon as it works
 * he is signed in again, so that the account tells so too.
 */
export class TrackerActivation extends Page {
  static {
    Classes.createClass(TrackerActivation, 'products.corvane.ui.TrackerActivation');
  }

  private m_task?: ActivationTask;

  protected override onBackButtonClick(): void {
    this.returnTo('trackerChooserPage');
  }

  protected override getTopic(): unknown {
    return appDomain.app.getTracker();
  }

  override doActivate(move: PageMove): Outcome {
    const { app } = appDomain;
    const tracker = app.getTracker()!;
    // With a single tracker there is nothing to choose.
    this.ui('backButton')!.setVisible(app.getTrackerManager().getTrackers().getLength() > 1);
    const list = this.ui<TrackerCommandListControl>('trackerCommandListControl')!;
    list.setTracker(tracker);
    list.load();
    this.m_task = new ActivationTask(tracker.getImei());
    this.startCheck(this.m_task);
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    this.m_task?.stopCheck();
  }

  private startCheck(task: ActivationTask): void {
    // Who had to enter his PIN meanwhile has a check of his own by then, which ends when he leaves.
    const checkAgain = () => {
      if (task === this.m_task) this.startCheck(task);
    };
    task
      .startCheck()
      .progress((status: ActivationStatus) => this.showStatus(status))
      .done(() => {
        tellUser('STATUS_DEVICE_ACTIVATION_SUCCESS');
        this.whenHere(appDomain.app.getUIManager().reEnterUser()).fail(checkAgain);
      })
      .fail(() => {
        this.whenHere(tellUser('STATUS_DEVICE_ACTIVATION_ERROR', 'ERROR')).done(checkAgain);
        // The tracker may have left the account: then its user is led on.
        appDomain.app.getUser().load();
      });
    this.showStatus(task.getStatus());
  }

  private showStatus(status: ActivationStatus): void {
    this.ui<Label>('deviceStatusLabelChecking')!.setText(`${Strings.get('STATUS')}:`);
    this.ui<Label>('deviceStatusLabel')!.setText(Strings.get('STATUS_DEVICE_ACTIVATION', status));
    this.ui('statusSpinner')!.setVisible(status === ActivationStatus.ACTIVATING);
  }
}

export type ITrackerActivation = TrackerActivation;
