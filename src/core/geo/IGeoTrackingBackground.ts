import type { Outcome } from '#core/base/Deferred';

/** The phone's own tracking, which goes on while the application is closed. */
export interface IGeoTrackingBackground {
  getIsRunning(): Outcome<[boolean], []>;
  getIsNavigationRunning(): Outcome<[boolean], []>;
  /** How many positions wait to be sent. */
  getPointsLength(): Outcome<[number], []>;
  start(): Outcome<[], []>;
  stop(): Outcome<[], []>;
  /** Ends everything, as far as it can be ended. */
  release(deRegisterForBootStart?: boolean): Outcome<[], []>;
  startNavigation(): Outcome<[], []>;
  stopNavigation(): Outcome<[], []>;
  isRegisteredForBootStart(): Outcome<[boolean], []>;
  registerForBootStart(): Outcome<[], []>;
  deRegisterForBootStart(): Outcome<[], []>;
  sendPoints(): void;
  removePoints(): void;
}
