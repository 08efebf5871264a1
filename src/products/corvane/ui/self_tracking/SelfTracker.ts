import type { Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import type { SelfTrackerControl } from '#core/ui/self_tracking/SelfTrackerControl';
import { Screen } from '#core/utils/Screen';

/** What the phone measures. While the page is shown, its sensors are on and the screen stays awake. */
export class SelfTracker extends Page<SelfTrackerControl> {
  static {
    Classes.createClass(SelfTracker, 'products.corvane.ui.SelfTracker');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui('editButton')!.on('vclick', () => this.goToPage('selfSensorSettingsPage'));
  }

  override doActivate(move: PageMove): Outcome {
    const tracker = appDomain.app.getSelfTracker();
    this.getControl().start();
    tracker.startWatchPos();
    tracker.startSensors(tracker.getSensors());
    Screen.disableSleeping(true, this);
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    const tracker = appDomain.app.getSelfTracker();
    this.getControl().finish();
    Screen.disableSleeping(false, this);
    tracker.stopWatchPos();
    tracker.stopSensors(tracker.getSensors());
  }
}
