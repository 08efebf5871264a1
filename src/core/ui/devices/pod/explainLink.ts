import type { ErrorCategory, LinkFailure } from '#core/devices/pod/Errors';
import type { LS_States } from '#core/devices/pod/LS_States';
import type { R7C_States } from '#core/devices/pod/R7C_States';
import type { R7C_Statuses } from '#core/devices/pod/R7C_Statuses';
import { TAP_REQUIRED } from '#platform/bluetooth';

/** What the owner of an R7 sees of its link, whoever keeps it. */
export interface LinkState {
  isBluetoothOn: boolean;
  /** The tracker seems to be out of reach. */
  isOutOfReach: boolean;
  state: R7C_States;
  status: R7C_Statuses;
  isDownloading: boolean;
  downloadError: LinkFailure | null;
  storageState: LS_States;
  sendError: object | null;
  /** Null without a device. */
  deviceName: string | null;
  /** In milliseconds since 1970; nothing before the first. */
  lastDownloadTime: number | null;
  lastSendTime: number | null;
  /** What waits for the server, in bytes. */
  totalSize: number;
}

/** How one part of the way from the phone to the server stands. */
export interface Explanation {
  tone: 'good' | 'warn' | 'bad';
  isBusy: boolean;
  isProblem: boolean;
  textId: string;
}

const ERROR_TEXTS: Record<ErrorCategory, string> = {
  bluetooth: 'DEVICE_NOT_FOUND_ERROR_FULL_INFO',
  r7Connector: 'DEVICE_NOT_FOUND_ERROR_FULL_INFO',
  timeout: 'DEVICE_DOWNLOADING_LOG_ERROR_FULL_INFO',
  auth: 'DEVICE_DOWNLOADING_LOG_FATAL_ERROR_FULL_INFO',
  other: 'DEVICE_DOWNLOADING_LOG_ERROR_FULL_INFO',
};

const STATUS_TEXTS: Record<R7C_Statuses, string> = {
  STOPPED: 'DEVICE_CONNECTING_FULL_INFO',
  STOPPING: 'DEVICE_CONNECTING_FULL_INFO',
  STARTING: 'DEVICE_CONNECTING_FULL_INFO',
  READY: 'DEVICE_OK_FULL_INFO',
  BUSY: 'DEVICE_DOWNLOADING_LOG_FULL_INFO',
};

/** For each state of the log: without an error, and with one. */
const SERVER_TEXTS: Record<LS_States, readonly [fine: string, failed: string]> = {
  NONE: ['SERVER_INITIALIZING_FULL_INFO', 'LOG_STORAGE_FATAL_ERROR_FULL_INFO'],
  INITIALIZING: ['SERVER_INITIALIZING_FULL_INFO', 'LOG_STORAGE_FATAL_ERROR_FULL_INFO'],
  PREPARE_SENDING: ['SERVER_PROCESS_FULL_INFO', 'SERVER_ERROR_TRY_PROCESS_FULL_INFO'],
  SENDING: ['SERVER_PROCESS_FULL_INFO', 'SERVER_ERROR_TRY_PROCESS_FULL_INFO'],
  IDLING: ['SERVER_OK_FULL_INFO', 'SERVER_ERROR_FULL_INFO'],
};

/** The browser has to be told which device is the tracker, by a tap. */
export const isTapRequired = (error?: LinkFailure | null): boolean => error?.code === TAP_REQUIRED;

export const explainError = (error: LinkFailure): string =>
  isTapRequired(error) ? 'R7_TAP_REQUIRED' : ERROR_TEXTS[error.getCategory()];

export const explainBluetooth = ({ isBluetoothOn }: LinkState): Explanation => ({
  tone: isBluetoothOn ? 'good' : 'bad',
  isBusy: false,
  isProblem: !isBluetoothOn,
  textId: isBluetoothOn ? 'BLUETOOTH_ON_FULL_INFO' : 'BLUETOOTH_ON_REQUIRED_FULL_INFO',
});

export function explainTracker(link: LinkState): Explanation {
  const { isOutOfReach, status, downloadError } = link;
  if (isOutOfReach)
    return { tone: 'bad', isBusy: true, isProblem: true, textId: 'DEVICE_NOT_FOUND_ERROR_FULL_INFO' };
  const errorText = downloadError && explainError(downloadError);
  return {
    tone: findTone(status, downloadError?.getCategory()),
    isBusy: status !== 'STOPPED' && status !== 'READY',
    isProblem: Boolean(errorText),
    textId: errorText ?? STATUS_TEXTS[status],
  };
}

function findTone(status: R7C_Statuses, category?: ErrorCategory): Explanation['tone'] {
  if (status === 'READY') return category ? 'warn' : 'good';
  return status === 'BUSY' || category === 'timeout' || category === 'other' ? 'warn' : 'bad';
}

export function explainServer({ storageState, sendError }: LinkState): Explanation {
  const isReady = storageState !== 'NONE' && storageState !== 'INITIALIZING';
  const [fine, failed] = SERVER_TEXTS[storageState];
  return {
    tone: isReady && !sendError ? 'good' : 'bad',
    isBusy: storageState !== 'NONE' && storageState !== 'IDLING',
    isProblem: Boolean(sendError),
    textId: sendError ? failed : fine,
  };
}
