import { after, cancel, elapsed, now, type Timer } from './clock';
import { isCovered } from './lifecycle';
import type { MotionFailure, MotionSource } from './MotionSource';
import { isDriveSimulated, simulatedMotion } from './simulatedDrive';

/** Safari wants to be asked in a tap, and tells more of the compass than others. */
interface AskingEvent {
  requestPermission?(): Promise<PermissionState>;
}
interface AppleOrientationEvent extends DeviceOrientationEvent {
  webkitCompassHeading?: number;
  webkitCompassAccuracy?: number;
}

/** A phone without a sensor sends one event without values, or none in so many milliseconds. */
const PATIENCE = 3000;

const askingEvents = (): AskingEvent[] =>
  [window.DeviceMotionEvent, window.DeviceOrientationEvent].filter(Boolean) as AskingEvent[];

/** Whether the phone's user lets his movement be read. A browser that has to ask him does so only in answer to a tap. */
export async function askForMotion(): Promise<boolean> {
  try {
    const answers = await Promise.all(askingEvents().map((event) => event.requestPermission?.()));
    return !answers.includes('denied');
  } catch {
    return false;
  }
}

/** Hands events on until one comes without values; `read` tells whether an event had some. */
function listen<E extends Event>(
  type: string,
  read: (event: E) => boolean,
  fail: (reason: MotionFailure) => void,
) {
  let timer: Timer | undefined;
  const stop = () => {
    cancel(timer);
    timer = undefined;
    window.removeEventListener(type, onEvent);
  };
  const giveUp = (reason: MotionFailure) => {
    stop();
    fail(reason);
  };
  const wait = () => {
    // A covered page gets no events.
    timer = after(PATIENCE, () => (isCovered() ? wait() : giveUp('missing')));
  };
  const onEvent = (event: Event) => {
    cancel(timer);
    if (!read(event as E)) giveUp('missing');
  };
  wait();
  askForMotion().then((isAllowed) => {
    if (timer === undefined) return;
    if (isAllowed) window.addEventListener(type, onEvent);
    else giveUp('refused');
  });
  return stop;
}

/** Answers once in a period, on average, that it is time. */
function pace(period: number): () => boolean {
  let due = 0;
  return () => {
    const time = elapsed();
    if (time < due) return false;
    due += period;
    if (due <= time) due = time + period;
    return true;
  };
}

const deviceMotion: MotionSource = {
  watchAcceleration(period, tell, fail) {
    // Safari turns every acceleration round.
    const sign = navigator.vendor.startsWith('Apple') ? -1 : 1;
    const isDue = pace(period);
    const read = ({ accelerationIncludingGravity: felt }: DeviceMotionEvent) => {
      if (!felt || felt.x === null || felt.y === null || felt.z === null) return false;
      if (isDue()) tell({ x: sign * felt.x, y: sign * felt.y, z: sign * felt.z, timestamp: now() });
      return true;
    };
    return listen('devicemotion', read, fail);
  },

  watchHeading(period, tell, fail) {
    const isDue = pace(period);
    const read = (event: AppleOrientationEvent) => {
      const { webkitCompassHeading, webkitCompassAccuracy = 0, absolute, alpha } = event;
      const heading = webkitCompassHeading ?? (absolute && alpha !== null ? (360 - alpha) % 360 : undefined);
      if (heading === undefined) return false;
      const headings = { magneticHeading: heading, trueHeading: heading };
      if (isDue()) tell({ ...headings, headingAccuracy: webkitCompassAccuracy, timestamp: now() });
      return true;
    };
    const isApart = 'ondeviceorientationabsolute' in window;
    return listen(isApart ? 'deviceorientationabsolute' : 'deviceorientation', read, fail);
  },

  watchOrientation(tell, fail) {
    const read = ({ alpha, beta, gamma }: DeviceOrientationEvent) => {
      if (alpha === null || beta === null || gamma === null) return false;
      tell({ alpha, beta, gamma, timestamp: now() });
      return true;
    };
    return listen('deviceorientation', read, fail);
  },
};

/** Where the readings of the phone's movement come from. */
export const getMotion = (): MotionSource => (isDriveSimulated() ? simulatedMotion : deviceMotion);
