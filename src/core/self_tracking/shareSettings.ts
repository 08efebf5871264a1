import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { THRESHOLDS } from './thresholds';

type Name = keyof typeof THRESHOLDS;

interface Detector {
  getEventProps(): Record<`get${Name}`, () => number> & Record<`set${Name}`, (value: number) => void>;
  getLogStorage(): ILogStorage;
}

/**
 * The user of two detectors has one set of thresholds, and one choice whether their logs are sent. Wherever he
 * changes them, they hold for both at once.
 */
export function shareSettings(one: Detector, other: Detector): void {
  follow(one, other);
  follow(other, one);
}

function follow(leader: Detector, follower: Detector): void {
  const [log, otherLog] = [leader.getLogStorage(), follower.getLogStorage()];
  WatchHelper.addWatch('setAutoSend', log, () => {
    if (otherLog.getAutoSend() !== log.getAutoSend()) otherLog.setAutoSend(log.getAutoSend());
  });
  const [props, otherProps] = [leader.getEventProps(), follower.getEventProps()];
  for (const name of Object.keys(THRESHOLDS) as Name[])
    WatchHelper.addWatch(`set${name}`, props, () => {
      const value = props[`get${name}`]();
      if (otherProps[`get${name}`]() !== value) otherProps[`set${name}`](value);
    });
}
