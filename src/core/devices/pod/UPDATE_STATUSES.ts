/** The first data byte of a frame of the firmware update. */
export const UPDATE_STATUSES = {
  SU_START_REQ: { type: 0x00, name: 'SU_START_REQ' },
  SU_START_ACCEPTED: { type: 0x80, name: 'SU_START_ACCEPTED' },
  SU_RESTART_REQ: { type: 0x05, name: 'SU_RESTART_REQ' },
  SU_RESTART_ACCEPTED: { type: 0x85, name: 'SU_RESTART_ACCEPTED' },
  SU_STOP_REQ: { type: 0x02, name: 'SU_STOP_REQ' },
  SU_STOP_ACCEPTED: { type: 0x82, name: 'SU_STOP_ACCEPTED' },
  SU_END_REQ: { type: 0x01, name: 'SU_END_REQ' },
  SU_END_COMPLETED: { type: 0x81, name: 'SU_END_COMPLETED' },
  SU_END_FAILED: { type: 0x04, name: 'SU_END_FAILED' },
  BLOCK_REQ: { type: 0x03, name: 'BLOCK_REQ' },
  BLOCK_DATA: { type: 0x83, name: 'BLOCK_DATA' },
} as const;

export interface UpdateStatus {
  readonly type: number;
  readonly name: string;
}
