import { expect, test } from 'vitest';
import { ERROR_CODES, Errors, SOURCES } from '#core/devices/pod/Errors';
import { explainServer, explainTracker, type LinkState } from './explainLink';

const LINK: LinkState = {
  isBluetoothOn: true,
  isOutOfReach: false,
  state: 'NONE',
  status: 'READY',
  isDownloading: false,
  downloadError: null,
  storageState: 'IDLING',
  sendError: null,
  deviceName: 'Qd01',
  lastDownloadTime: null,
  lastSendTime: null,
  totalSize: 0,
};

const REFUSED = Errors.createError(SOURCES.COMMAND_MANAGER, ERROR_CODES.NOT_AUTHORIZED);
const SLOW = Errors.createError(SOURCES.BLUETOOTH, ERROR_CODES.OPERATION_TIMEOUT);

test.each<[Partial<LinkState>, string]>([
  [{ isOutOfReach: true }, 'bad busy DEVICE_NOT_FOUND_ERROR_FULL_INFO'],
  [{ status: 'STOPPED' }, 'bad DEVICE_CONNECTING_FULL_INFO'],
  [{ status: 'STOPPED', downloadError: SLOW }, 'warn DEVICE_DOWNLOADING_LOG_ERROR_FULL_INFO'],
  [{ status: 'STARTING', downloadError: REFUSED }, 'bad busy DEVICE_DOWNLOADING_LOG_FATAL_ERROR_FULL_INFO'],
  [{ downloadError: REFUSED }, 'warn DEVICE_DOWNLOADING_LOG_FATAL_ERROR_FULL_INFO'],
  [{ status: 'BUSY' }, 'warn busy DEVICE_DOWNLOADING_LOG_FULL_INFO'],
])('the tracker of a link that is %o: %s', (change, expected) => {
  const { tone, isBusy, textId } = explainTracker({ ...LINK, ...change });
  expect([tone, isBusy && 'busy', textId].filter(Boolean).join(' ')).toBe(expected);
});

test.each<[Partial<LinkState>, string]>([
  [{ storageState: 'NONE' }, 'bad SERVER_INITIALIZING_FULL_INFO'],
  [{ storageState: 'SENDING' }, 'good busy SERVER_PROCESS_FULL_INFO'],
  [{ storageState: 'SENDING', sendError: {} }, 'bad busy SERVER_ERROR_TRY_PROCESS_FULL_INFO'],
  [{ sendError: {} }, 'bad SERVER_ERROR_FULL_INFO'],
])('the server of a link that is %o: %s', (change, expected) => {
  const { tone, isBusy, textId } = explainServer({ ...LINK, ...change });
  expect([tone, isBusy && 'busy', textId].filter(Boolean).join(' ')).toBe(expected);
});
