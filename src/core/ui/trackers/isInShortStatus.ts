import { consts } from '#core/consts/constants';
import type { ISensorValue } from '#core/sensors/ISensorValue';

const SENSORS = ['Ignition', 'PrivacyStatus', 'OBUStatus'];

/** Whether a sensor is one of the few that tell how a vehicle is in short. */
export const isInShortStatus = ({ desc }: ISensorValue): boolean =>
  (consts.SENSORS_FOR_SHORT_STATUS ?? SENSORS).includes(desc?.getId() ?? '');
