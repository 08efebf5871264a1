import { type Outcome, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { IGeoTrackingBackground } from './IGeoTrackingBackground';

/** A service that only remembers what it was told. */
export class GeoTrackingBackgroundEmulator implements IGeoTrackingBackground {
  static {
    Classes.createClass(GeoTrackingBackgroundEmulator, 'core.geo.GeoTrackingBackgroundEmulator');
  }

  private m_isRunning = false;
  private m_isNavigationRunning = false;
  private m_isRegistered = false;

  getIsRunning(): Outcome<[boolean], []> {
    return resolved(this.m_isRunning);
  }

  getIsNavigationRunning(): Outcome<[boolean], []> {
    return resolved(this.m_isNavigationRunning);
  }

  getPointsLength(): Outcome<[number], []> {
    return resolved(0);
  }

  start(): Outcome<[], []> {
    this.m_isRunning = true;
    return resolved();
  }

  stop(): Outcome<[], []> {
    this.m_isRunning = false;
    return resolved();
  }

  release(): Outcome<[], []> {
    return resolved();
  }

  startNavigation(): Outcome<[], []> {
    this.m_isNavigationRunning = true;
    return resolved();
  }

  stopNavigation(): Outcome<[], []> {
    this.m_isNavigationRunning = false;
    return resolved();
  }

  isRegisteredForBootStart(): Outcome<[boolean], []> {
    return resolved(this.m_isRegistered);
  }

  registerForBootStart(): Outcome<[], []> {
    this.m_isRegistered = true;
    return resolved();
  }

  deRegisterForBootStart(): Outcome<[], []> {
    this.m_isRegistered = false;
    return resolved();
  }

  sendPoints(): void {}

  removePoints(): void {}
}
