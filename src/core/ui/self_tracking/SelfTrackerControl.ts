import { Log } from '#core/debug/Log';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { HVMath } from '#core/math/HVMath';
import { Strings } from '#core/resources/Strings';
import type { ISelfTracker } from '#core/self_tracking/ISelfTracker';
import type { Point3D } from '#core/self_tracking/sensors/ISensor';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';

type Value = number | string | null | undefined;

/** What the phone measures, live. */
export class SelfTrackerControl extends BaseUIControl {
  static {
    Classes.createClass(SelfTrackerControl, 'core.ui.self_tracking.SelfTrackerControl');
  }

  private m_tracker!: ISelfTracker;
  private m_isStarted = false;

  override onCreated(): void {
    super.onCreated();
    this.m_tracker = appDomain.app.getSelfTracker();
    this.show({ imeiLabel: this.m_tracker.getImei() });
  }

  start(): void {
    if (this.m_isStarted) return;
    this.m_isStarted = true;
    this.watch(WatchHelper.addWatch);
    this.showAcceleration();
    this.showLinearAcceleration();
    this.showOrientation();
    this.showHeading();
    this.showPos();
    // What it had learnt at the last visit is forgotten.
    this.showAOAcceleration();
    this.showAOAngles();
    // On a trip it has learnt already what it tells only once.
    if (this.m_tracker.getAOAccelerometerSensor().getWatch()) this.showAOState();
  }

  finish(): void {
    if (!this.m_isStarted) return;
    this.m_isStarted = false;
    this.watch(WatchHelper.removeWatch);
  }

  override remove(): void {
    this.finish();
    super.remove();
  }

  /** Adds or removes what follows each reading. */
  private watch(change: typeof WatchHelper.addWatch): void {
    const tracker = this.m_tracker;
    const ao = tracker.getAOAccelerometerSensor();
    change('get3DPoint', tracker.getAccelerometerSensor(), this.showAcceleration);
    change('get3DPoint', tracker.getLinearAccelerometerSensor(), this.showLinearAcceleration);
    change('get3DPoint', ao, this.showAOAcceleration);
    change('getState', ao, this.showAOState);
    change('getAngles', ao, this.showAOAngles);
    change('getOrientation', tracker.getOrientationSensor(), this.showOrientation);
    change('getHeading', tracker.getCompassSensor(), this.showHeading);
    change('getPos', tracker, this.showPos);
  }

  private readonly showAcceleration = (): void => {
    const sensor = this.m_tracker.getAccelerometerSensor();
    const point = sensor.get3DPoint();
    this.showPoint('acc', point);
    this.show({ accFrequencyLabel: sensor.getFrequency(), accTimestampLabel: formatTime(point?.timestamp) });
  };

  private readonly showLinearAcceleration = (): void =>
    this.showPoint('linearAcc', this.m_tracker.getLinearAccelerometerSensor().get3DPoint());

  private readonly showAOAcceleration = (): void =>
    this.showPoint('aoAcc', this.m_tracker.getAOAccelerometerSensor().get3DPoint());

  private readonly showAOAngles = (): void =>
    this.showPoint('aoAccOffset', this.m_tracker.getAOAccelerometerSensor().getAngles());

  private readonly showAOState = (): void =>
    this.show({ aoAccStateLabel: this.m_tracker.getAOAccelerometerSensor().getState() });

  private readonly showOrientation = (): void => {
    const turned = this.m_tracker.getOrientationSensor().getOrientation();
    this.show({ alphaLabel: turned?.alpha, betaLabel: turned?.beta, gammaLabel: turned?.gamma });
  };

  private readonly showHeading = (): void => {
    const sensor = this.m_tracker.getCompassSensor();
    const figures = Object.entries(sensor.getHeading() ?? {}).map(([name, value]) => [
      name,
      HVMath.round(value, 2),
    ]);
    this.show({
      compassFrequencyLabel: sensor.getFrequency(),
      headingLabel: Log.getObjectInfoLite(Object.fromEntries(figures)),
    });
  };

  private readonly showPos = (): void => {
    const pos = this.m_tracker.getPos();
    this.show({
      latLabel: pos?.lat,
      lngLabel: pos?.lng,
      speedLabel: pos?.speed,
      accuracyLabel: pos?.accuracy,
      posTimestampLabel: formatTime(pos?.timestamp),
    });
  };

  private showPoint(name: string, point: Point3D | null): void {
    this.show({ [`${name}XLabel`]: point?.x, [`${name}YLabel`]: point?.y, [`${name}ZLabel`]: point?.z });
  }

  /** Puts each value into the element of that id. */
  private show(values: Record<string, Value>): void {
    for (const [id, value] of Object.entries(values))
      this.jq(id).text(typeof value === 'number' ? HVMath.round(value, 2) : (value ?? ''));
  }
}

const formatTime = (time?: number): string => (time ? Strings.get('TIME_FORMAT', new Date(time)) : '');

export type ISelfTrackerControl = SelfTrackerControl;
