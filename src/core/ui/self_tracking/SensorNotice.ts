import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { tellUser } from '#core/ui/common/tellUser';
import { askForMotion } from '#platform/motion';

/** Says which sensors give no readings, and lets the user allow them where the browser asks him first. */
export class SensorNotice extends BaseUIControl {
  static {
    Classes.createClass(SensorNotice, 'core.ui.self_tracking.SensorNotice');
  }

  protected override m_visible = false;

  override onCreated(): void {
    super.onCreated();
    // Its click comes without delay: the browser asks only within the tap.
    this.ui('allowButton')!.on('vclick', () => {
      askForMotion().then((isAllowed) => {
        if (isAllowed) appDomain.app.getSelfTracker().retrySensors();
        else tellUser('SENSORS_DENIED');
      });
    });
    for (const sensor of appDomain.app.getSelfTracker().getSensors())
      WatchHelper.addWatch('setWatch', sensor, this.refresh);
  }

  override remove(): void {
    for (const sensor of appDomain.app.getSelfTracker().getSensors())
      WatchHelper.removeWatch('setWatch', sensor, this.refresh);
    super.remove();
  }

  private readonly refresh = (): void => {
    const failed = appDomain.app
      .getSelfTracker()
      .getSensors()
      .filter((sensor) => sensor.getError());
    const isRefused = failed.some((sensor) => sensor.getError() === 'refused');
    const names = failed.map((sensor) => Strings.get(`SENSOR_${sensor.getType()}`)).join(', ');
    this.jq('noticeText').text(fill(isRefused ? 'SENSORS_REFUSED' : 'SENSORS_MISSING', { names }));
    this.ui('allowButton')!.setVisible(isRefused);
    this.setVisible(failed.length > 0);
  };
}
