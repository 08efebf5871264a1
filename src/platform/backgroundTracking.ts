/** What the service takes; what is left out stays as it was. */
export interface TrackingConfiguration {
  url?: string;
  imei?: string;
  path?: string;
  fileName?: string;
  /** In milliseconds. */
  sendInterval?: number;
  enableNavigation?: boolean;
  closeSession?: boolean;
  sendAllPoints?: boolean;
  removeAllPoints?: boolean;
}

interface TrackingStatus {
  ServiceRunning: boolean;
  RegisteredForBootStart: boolean;
}

type Callback = () => void;
type Call = (done: Callback, fail: Callback) => void;

/** The service of a phone that records positions behind all applications, and sends them. */
interface BackgroundTracking {
  getStatus(done: (status: TrackingStatus) => void, fail: Callback): void;
  startService: Call;
  stopService: Call;
  setConfiguration(configuration: TrackingConfiguration, done?: Callback, fail?: Callback): void;
  enableTimer(period: number, done: Callback, fail: Callback): void;
  disableTimer: Call;
  registerForBootStart: Call;
  deregisterForBootStart: Call;
  /** A value that the service has published, or none. */
  readPreference(key: string, done: (text?: string) => void): void;
}

const refuse: Call = (_, fail) => fail();

/** A browser runs nothing behind others: it refuses every call. */
export const backgroundTracking: BackgroundTracking = {
  getStatus: (_, fail) => fail(),
  startService: refuse,
  stopService: refuse,
  setConfiguration: (_configuration, _done, fail) => fail?.(),
  enableTimer: (_period, _done, fail) => fail(),
  disableTimer: refuse,
  registerForBootStart: refuse,
  deregisterForBootStart: refuse,
  readPreference: (_, done) => done(),
};
