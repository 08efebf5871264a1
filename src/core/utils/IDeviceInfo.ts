export interface IDeviceInfo {
  /** What tells this phone from others; not the telephone's own IMEI. */
  readonly imei: string;
  readonly name: string;
  readonly osVersion: string;
}
