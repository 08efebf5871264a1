import { ACTIVATION_STATUSES } from '#core/devices/pod/ACTIVATION_STATUSES';
import type { LinkOutcome } from '#core/devices/pod/Errors';
import type { ICommandManager } from '#core/devices/pod/ICommandManager';
import type { ILogStorage } from '#core/devices/pod/ILogStorage';
import { savePackets } from '#core/devices/pod/savePackets';
import { Strings } from '#core/resources/Strings';
import { format } from '#core/utils/format';
import { now } from '#platform/clock';

const { ACTIVE, MAINTENANCE } = ACTIVATION_STATUSES;

const VERSION = 'current version: fw: label: {label}, ver: {ver}, bank: {bank}';
const STATUS_FAILURE = 'Error while changing status: {error}!';

/** A request that a button sends as it is. Where its result is no text, the frame in the log says enough. */
interface DebugRequest {
  send: () => LinkOutcome<unknown[]>;
  failure?: string;
}

const describeTime = (_: unknown, time: Date): string => `Time: ${Strings.get('DATE_FORMAT_FULL', time)}`;

/** By the ids of their buttons. */
export const createDebugRequests = (
  manager: ICommandManager,
  storage: ILogStorage,
): Record<string, DebugRequest> => ({
  pingButton: { send: () => manager.ping() },
  getTimeButton: { send: () => manager.getTime().then(describeTime) },
  setTimeButton: { send: () => manager.setTime(new Date(now())).then(describeTime) },
  getTripButton: { send: () => manager.getTrip() },
  logPosButton: { send: () => manager.getLogPos() },
  getActivationStatusButton: { send: () => manager.getActivationStatus(), failure: STATUS_FAILURE },
  toMaintenanceButton: {
    send: () => manager.changeActivationStatus(ACTIVE, MAINTENANCE).then(() => 'Completed!'),
    failure: STATUS_FAILURE,
  },
  toActiveButton: {
    send: () => manager.changeActivationStatus(MAINTENANCE, ACTIVE).then(() => 'Completed!'),
    failure: STATUS_FAILURE,
  },
  versionButton: {
    send: () => manager.getVersion().then(({ fw }) => format(VERSION, fw)),
    failure: 'Error while getting version: {error}!',
  },
  logInfoButton: {
    send: () => manager.logInfo().then((info) => `log info: ${info}`),
    failure: 'Error while getting log info: {error}!',
  },
  downloadLogButton: {
    send: () =>
      manager.downloadLog(savePackets(storage, manager.getR7Device())).then(() => 'download complete'),
    failure: 'Error while download log: {error}!',
  },
  stopUpdateButton: {
    send: () => manager.stopUpdatingFirmware().then(() => 'Update stopped!'),
    failure: 'Error while stopping updating: {error}!',
  },
});
