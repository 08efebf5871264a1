import type { CommandDesc } from './ICommand';
import { UPDATE_STATUSES, type UpdateStatus } from './UPDATE_STATUSES';

const TYPE_GET = 0;
const TYPE_SET = 1;
export const TYPE_STATUS = 2;

const row = (id: number, type: number, name: string, service?: boolean): CommandDesc => ({
  id,
  type,
  name,
  service,
});

/** A frame of the firmware update, which its status byte tells from others of its id and type. */
interface FotaDesc extends CommandDesc {
  readonly updateStatus: UpdateStatus;
}

const fota = (id: number, type: number, name: string, updateStatus: UpdateStatus): FotaDesc => ({
  id,
  type,
  name,
  service: true,
  updateStatus,
});

const { SU_START_REQ, SU_START_ACCEPTED, SU_RESTART_REQ, SU_RESTART_ACCEPTED } = UPDATE_STATUSES;
const { SU_STOP_REQ, SU_STOP_ACCEPTED, SU_END_REQ, SU_END_COMPLETED, SU_END_FAILED } = UPDATE_STATUSES;

export const FOTA_KNOWN_DESCS = {
  FOTA_SU_START: fota(0x16, TYPE_SET, 'FOTA_SU_START', SU_START_REQ),
  FOTA_SU_START_RESPONSE: fota(0x16, TYPE_STATUS, 'FOTA_SU_START_RESPONSE', SU_START_ACCEPTED),
  FOTA_SU_STOP: fota(0x16, TYPE_SET, 'FOTA_SU_STOP', SU_STOP_REQ),
  FOTA_SU_STOP_RESPONSE: fota(0x16, TYPE_STATUS, 'FOTA_SU_STOP_RESPONSE', SU_STOP_ACCEPTED),
  FOTA_SU_END: fota(0x16, TYPE_SET, 'FOTA_SU_END', SU_END_REQ),
  FOTA_SU_END_RESPONSE: fota(0x16, TYPE_STATUS, 'FOTA_SU_END_RESPONSE', SU_END_COMPLETED),
  FOTA_SU_END_FAILED_RESPONSE: fota(0x16, TYPE_STATUS, 'FOTA_SU_END_FAILED_RESPONSE', SU_END_FAILED),
  FOTA_SU_RESTART: fota(0x16, TYPE_SET, 'FOTA_SU_RESTART', SU_RESTART_REQ),
  FOTA_SU_RESTART_RESPONSE: fota(0x16, TYPE_STATUS, 'FOTA_SU_RESTART_RESPONSE', SU_RESTART_ACCEPTED),
  /** Never found: it is the same frame as that of a failed end. */
  FOTA_SU_RESTART_FAILED: fota(0x16, TYPE_STATUS, 'FOTA_SU_RESTART_FAILED', SU_END_FAILED),
  FOTA_REQ: fota(0x17, TYPE_GET, 'FOTA_REQ', UPDATE_STATUSES.BLOCK_REQ),
  FOTA_DATA: fota(0x18, TYPE_SET, 'FOTA_DATA', UPDATE_STATUSES.BLOCK_DATA),
  /** Stands for a frame of the update that fits no other; no frame has its id. */
  FOTA_UNKNOWN: fota(-1, -1, 'FOTA_UNKNOWN', { type: -1, name: '-' }),
} as const;

/** Every kind of frame, in the order in which a received one is looked up. */
export const KNOWN_DESCS = {
  PING_GET: row(0x24, TYPE_GET, 'PING', true),
  ACCESS_REQUEST: row(0x25, TYPE_GET, 'ACCESS_REQUEST', true),
  ACCESS_CHALLENGE: row(0x25, TYPE_SET, 'ACCESS_CHALLENGE', true),
  ACCESS_CHALLENGE_RESPONSE: row(0x26, TYPE_SET, 'ACCESS_CHALLENGE_RESPONSE', true),
  ACCESS_RESPONSE: row(0x26, TYPE_STATUS, 'ACCESS_RESPONSE', true),
  TIME_SYNC_SET: row(0x34, TYPE_SET, 'TIME_SYNC_SET', true),
  TIME_SYNC_GET: row(0x34, TYPE_GET, 'TIME_SYNC_GET', true),
  TIME_SYNC_ANSWER: row(0x34, TYPE_STATUS, 'TIME_SYNC_ANSWER', true),
  TRIP_STATUS: row(0x10, TYPE_STATUS, 'TRIP_STATUS'),
  TRIP_GET: row(0x10, TYPE_GET, 'TRIP_GET'),
  CRASH_EVENT_NOTIFICATION: row(0x1c, TYPE_STATUS, 'CRASH_EVENT_NOTIFICATION'),
  CRASH_EVENT_DATA: row(0x1d, TYPE_STATUS, 'CRASH_EVENT_DATA'),
  CRASH_EVENT_POSITION: row(0x22, TYPE_STATUS, 'CRASH_EVENT_POSITION'),
  LOG_POS_STATUS: row(0x13, TYPE_STATUS, 'LOG_POS_STATUS'),
  LOG_POS_GET: row(0x13, TYPE_GET, 'LOG_POS_GET'),
  ACTIVATION_STATUS: row(0x04, TYPE_GET, 'ACTIVATION_STATUS', true),
  ACTIVATION: row(0x04, TYPE_SET, 'ACTIVATION', true),
  ACTIVATION_RESPONSE: row(0x04, TYPE_STATUS, 'ACTIVATION_RESPONSE', true),
  VERSION_GET: row(0x02, TYPE_GET, 'VERSION_GET', true),
  VERSION_STATUS: row(0x02, TYPE_STATUS, 'VERSION_STATUS', true),
  ERROR: row(0x03, TYPE_STATUS, 'ERROR', true),
  LOG_SLDU: row(0x0c, TYPE_SET, 'LOG_SLDU', true),
  LOG_LDA: row(0x0d, TYPE_SET, 'LOG_LDA', true),
  LOG_LD: row(0x0e, TYPE_SET, 'LOG_LD', false),
  LOG_INFO_GET: row(0x20, TYPE_GET, 'LOG_INFO', true),
  LOG_INFO_STATUS: row(0x20, TYPE_STATUS, 'LOG_INFO_RESPONSE', true),
  PARAMETER_GET: row(0x08, TYPE_GET, 'PARAMETER_GET', true),
  PARAMETER_SET: row(0x08, TYPE_SET, 'PARAMETER_SET', true),
  PARAMETER_RESPONSE: row(0x08, TYPE_STATUS, 'PARAMETER_RESPONSE', true),
  ...FOTA_KNOWN_DESCS,
} as const;
