import { Log, type TaggedLogger } from '#core/debug/Log';
import { GeoLocationFactory } from '#core/geo/GeoLocationFactory';
import type { IGeoLocation } from '#core/geo/IGeoLocation';
import type { IGeoLocationPoint } from '#core/geo/IGeoLocationPoint';
import { PositionError } from '#core/geo/PositionError';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ISelfTracker } from './ISelfTracker';
import { SelfTrackerDump } from './SelfTrackerDump';
import type { ISensor } from './sensors/ISensor';
import { SensorFactory } from './sensors/SensorFactory';

/** How long the phone may look for its position, in milliseconds. */
const POSITION_TIMEOUT = 1000;

/** Who allows or refuses the position may leave the application for so long. */
const PIN_DELAY = 15_000;

/** The phone itself as a tracker: its sensors, and where it is. */
export class SelfTracker implements ISelfTracker {
  static {
    Classes.createClass(SelfTracker, 'core.self_tracking.SelfTracker');
  }

  static readonly TAG = 'SelfTracker';

  private readonly m_log: TaggedLogger = Log.createTaggedLogger(SelfTracker.TAG);
  private readonly m_accelerometerSensor = SensorFactory.createInstance({ type: 'ACCELEROMETER' });
  private readonly m_orientationSensor = SensorFactory.createInstance({ type: 'ORIENTATION' });
  private readonly m_compassSensor = SensorFactory.createInstance({ type: 'COMPASS' });
  // The linear one comes first, so that it hears of each reading before the other changes its time.
  private readonly m_linearAccelerometerSensor = SensorFactory.createInstance({
    type: 'LINEAR_ACCELEROMETER',
    accelerometerSensor: this.m_accelerometerSensor,
  });
  private readonly m_aoAccelerometerSensor = SensorFactory.createInstance({
    type: 'AUTO_ORIENTATING_ACCELEROMETER',
    accelerometerSensor: this.m_accelerometerSensor,
    selfTracker: this,
  });
  private readonly m_geoLocation: IGeoLocation = GeoLocationFactory.createInstance({
    timeout: POSITION_TIMEOUT,
  });
  private readonly m_imei = appDomain.app.getDeviceInfo().imei;
  private m_pos: IGeoLocationPoint | null = null;

  private m_posUsers = 0;
  private m_isWatchingPos = false;
  private readonly m_sensorUsers = new Map<ISensor, number>();

  getImei(): string {
    return this.m_imei;
  }

  getAccelerometerSensor() {
    return this.m_accelerometerSensor;
  }

  getLinearAccelerometerSensor() {
    return this.m_linearAccelerometerSensor;
  }

  getAOAccelerometerSensor() {
    return this.m_aoAccelerometerSensor;
  }

  getOrientationSensor() {
    return this.m_orientationSensor;
  }

  getCompassSensor() {
    return this.m_compassSensor;
  }

  getSensors(): ISensor[] {
    return [
      this.m_accelerometerSensor,
      this.m_aoAccelerometerSensor,
      this.m_orientationSensor,
      this.m_compassSensor,
    ];
  }

  getPos(): IGeoLocationPoint | null {
    return this.m_pos;
  }

  setPos(pos: IGeoLocationPoint): void {
    this.m_pos = pos;
  }

  isHasPos(): boolean {
    return Boolean(this.m_pos?.lat && this.m_pos.lng);
  }

  getDump(): SelfTrackerDump {
    return new SelfTrackerDump(this);
  }

  startWatchPos(): void {
    this.m_posUsers++;
    appDomain.app.getUIManager().disablePin(PIN_DELAY);
    // After a refusal somebody else may still wait for the position: who comes now asks anew, for both.
    if (this.m_isWatchingPos) return;
    this.m_isWatchingPos = true;
    this.m_geoLocation.addCBWatchPosition(this.onPosGot, this.onPosGetError);
    this.m_geoLocation.getCurrentPosition().done(this.onPosGot).fail(this.onPosGetError);
  }

  stopWatchPos(): void {
    this.m_posUsers = Math.max(this.m_posUsers - 1, 0);
    if (!this.m_posUsers) this.endWatchPos();
  }

  startSensors(sensors: readonly ISensor[]): void {
    for (const sensor of sensors) {
      this.m_sensorUsers.set(sensor, (this.m_sensorUsers.get(sensor) ?? 0) + 1);
      // One that has failed may work now.
      sensor.setWatch(true);
    }
  }

  stopSensors(sensors: readonly ISensor[]): void {
    for (const sensor of sensors) {
      const users = Math.max((this.m_sensorUsers.get(sensor) ?? 0) - 1, 0);
      this.m_sensorUsers.set(sensor, users);
      if (!users) sensor.setWatch(false);
    }
  }

  retrySensors(): void {
    for (const [sensor, users] of this.m_sensorUsers) if (users) sensor.setWatch(true);
  }

  /** Where the phone was says nothing of the next user, nor of the next trip. */
  private endWatchPos(): void {
    if (!this.m_isWatchingPos) return;
    this.m_isWatchingPos = false;
    this.m_pos = null;
    this.m_geoLocation.removeCBWatchPosition(this.onPosGot, this.onPosGetError);
  }

  private readonly onPosGot = (pos: IGeoLocationPoint): void => {
    if (this.m_isWatchingPos) this.setPos(pos);
  };

  /** A refusal comes for each of the questions that were asked: it is told once. */
  private readonly onPosGetError = ({ code }: GeolocationPositionError): void => {
    if (code !== PositionError.PERMISSION_DENIED) {
      this.m_log.warn(`failed to get position, code: ${code}`);
      return;
    }
    if (!this.m_isWatchingPos) return;
    this.endWatchPos();
    this.m_log.error('failed to get position: PERMISSION_DENIED');
    appDomain.app.getUIManager().alert(Strings.get('GEOLOCATION_DENIED'), Strings.get('ERROR'));
  };
}
