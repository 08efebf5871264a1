import { Deferred, type Outcome, settled, when } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { backgroundTracking, type TrackingConfiguration } from '#platform/backgroundTracking';
import type { IGeoTrackingBackground } from './IGeoTrackingBackground';

/** The period of the service's own work, in milliseconds. */
const TIMER_PERIOD = 1000;

type Job = (done: () => void, fail: () => void) => void;

const run = (job: Job): Outcome<[], []> => {
  const ended = new Deferred<[], []>();
  job(
    () => ended.resolve(),
    () => ended.reject(),
  );
  return ended.promise();
};

const configure = (configuration: TrackingConfiguration): Outcome<[], []> =>
  run((done, fail) => backgroundTracking.setConfiguration(configuration, done, fail));

/** Steers the phone's own service that records positions and sends them. */
export class GeoTrackingBackground implements IGeoTrackingBackground {
  static {
    Classes.createClass(GeoTrackingBackground, 'core.geo.GeoTrackingBackground');
  }

  static readonly COORDS_FILE_NAME: string = 'coords.json';
  /** In milliseconds. */
  static readonly TRACKING_BACKGROUND_SEND_POINTS_INTERVAL: number = 1000;

  static {
    Consts.copyTo(GeoTrackingBackground);
  }

  getIsRunning(): Outcome<[boolean], []> {
    return this.readStatus('ServiceRunning');
  }

  getIsNavigationRunning(): Outcome<[boolean], []> {
    return this.readPreference('NavigationEnabled').then((text) => text === 'true');
  }

  getPointsLength(): Outcome<[number], []> {
    return this.readPreference('PointsLength').then((text) => Number.parseInt(text, 10) || 0);
  }

  /** A service that runs already is left as it is. */
  start(): Outcome<[], []> {
    return run((done, fail) => {
      const launch = () => backgroundTracking.startService(() => this.onServiceStarted(done, fail), fail);
      this.getIsRunning()
        .done((isRunning) => (isRunning ? done() : launch()))
        .fail(launch);
    });
  }

  stop(): Outcome<[], []> {
    return settled(run(backgroundTracking.disableTimer)).then(() => run(backgroundTracking.stopService));
  }

  release(deRegisterForBootStart = false): Outcome<[], []> {
    const closed = settled(configure({ enableNavigation: false, closeSession: true }));
    const stopped = closed.then(() => settled(this.stop()));
    if (!deRegisterForBootStart) return stopped;
    return when(stopped, settled(this.deRegisterForBootStart())).then(() => undefined);
  }

  startNavigation(): Outcome<[], []> {
    return configure({ enableNavigation: true });
  }

  stopNavigation(): Outcome<[], []> {
    return configure({ enableNavigation: false });
  }

  isRegisteredForBootStart(): Outcome<[boolean], []> {
    return this.readStatus('RegisteredForBootStart');
  }

  registerForBootStart(): Outcome<[], []> {
    return run(backgroundTracking.registerForBootStart);
  }

  deRegisterForBootStart(): Outcome<[], []> {
    return run(backgroundTracking.deregisterForBootStart);
  }

  sendPoints(): void {
    backgroundTracking.setConfiguration({ sendAllPoints: true });
  }

  removePoints(): void {
    backgroundTracking.setConfiguration({ removeAllPoints: true });
  }

  private onServiceStarted(done: () => void, fail: () => void): void {
    backgroundTracking.setConfiguration({
      url: urls.COORDS_RECEIVER_URL,
      imei: appDomain.app.getDeviceInfo().imei,
      path: appDomain.app.getAppPath().replace(/\/$/, ''),
      fileName: GeoTrackingBackground.COORDS_FILE_NAME,
      sendInterval: GeoTrackingBackground.TRACKING_BACKGROUND_SEND_POINTS_INTERVAL,
    });
    backgroundTracking.enableTimer(TIMER_PERIOD, done, () => {
      run(backgroundTracking.stopService);
      fail();
    });
  }

  private readStatus(name: 'ServiceRunning' | 'RegisteredForBootStart'): Outcome<[boolean], []> {
    const found = new Deferred<[boolean], []>();
    backgroundTracking.getStatus(
      (status) => found.resolve(status[name]),
      () => found.reject(),
    );
    return found.promise();
  }

  private readPreference(key: string): Outcome<[string], []> {
    const found = new Deferred<[string], []>();
    backgroundTracking.readPreference(key, (text = '') => found.resolve(text));
    return found.promise();
  }
}
