import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';

/** The layer of the R7 link in which something failed. */
export const SOURCES = {
  BLUETOOTH: 'BLUETOOTH',
  LOG_STORAGE: 'LOG_STORAGE',
  R7_CONNECTOR: 'R7_CONNECTOR',
  COMMAND_MANAGER: 'COMMAND_MANAGER',
} as const;

export type SOURCES = (typeof SOURCES)[keyof typeof SOURCES];

export const ERROR_CODES = {
  ANY_DEVICE_NOT_FOUND: 'ANY_DEVICE_NOT_FOUND',
  OPERATION_TIMEOUT: 'OPERATION_TIMEOUT',
  OPERATION_CANCELED: 'OPERATION_CANCELED',
  OPERATION_NOT_SUPPORTED: 'OPERATION_NOT_SUPPORTED',
  BLUETOOTH_ERROR: 'BLUETOOTH_ERROR',
  CONNECTING_ERROR: 'CONNECTING_ERROR',
  CANCELED: 'CANCELED',
  NOT_READY: 'NOT_READY',
  PREVIOUS_REJECTED: 'PREVIOUS_REJECTED',
  AUTHORIZATION_ERROR: 'AUTHORIZATION_ERROR',
  NOT_AUTHORIZED: 'NOT_AUTHORIZED',
  COMMAND_EXECUTING_ERROR: 'COMMAND_EXECUTING_ERROR',
  ERROR_RESPONSE: 'ERROR_RESPONSE',
  BAD_FORMAT: 'BAD_FORMAT',
  UPDATE_FIRMWARE_ERROR: 'UPDATE_FIRMWARE_ERROR',
  NOT_SELECTED_DEVICE: 'NOT_SELECTED_DEVICE',
  DISCOVER_FIRST: 'DISCOVER_FIRST',
  BLUETOOTH_DISABLED: 'BLUETOOTH_DISABLED',
} as const;

/** What the screens choose their icons and texts by. */
export type ErrorCategory = 'auth' | 'timeout' | 'bluetooth' | 'r7Connector' | 'other';

/** Why the link to an R7, or a step to it, failed: what the screens need to know, whoever keeps the link. */
export interface LinkFailure {
  /** One of `ERROR_CODES`, or a word of the phone's own about its Bluetooth. */
  code?: string | null;
  getCategory(): ErrorCategory;
  toString(): string;
}

/** The same with what those who keep the link themselves can tell. */
export interface ErrorRecord extends LinkFailure {
  source: SOURCES | null;
  code: string | null;
  message: string;
  /** The failure underneath. */
  cause: unknown;
  category?: ErrorCategory;
}

/** What an operation of the R7 link gives. */
export type LinkOutcome<D extends unknown[] = []> = Outcome<D, [error: ErrorRecord]>;

function errorGetCategory(this: Pick<ErrorRecord, 'source' | 'code' | 'category'>): ErrorCategory {
  this.category ??= findCategory(this);
  return this.category;
}

function findCategory({ source, code }: Pick<ErrorRecord, 'source' | 'code'>): ErrorCategory {
  if (code === ERROR_CODES.AUTHORIZATION_ERROR || code === ERROR_CODES.NOT_AUTHORIZED) return 'auth';
  if (code === ERROR_CODES.OPERATION_TIMEOUT) return 'timeout';
  if (source === SOURCES.BLUETOOTH) return 'bluetooth';
  return source === SOURCES.R7_CONNECTOR ? 'r7Connector' : 'other';
}

export const ERROR_TEMPLATE: ErrorRecord = {
  source: null,
  code: null,
  message: 'unknown error',
  cause: null,
  getCategory: errorGetCategory,
  toString() {
    const message = this.message && `, message: ${this.message}`;
    const cause = this.cause ? `, cause:{${this.cause}}` : '';
    return `source: ${this.source}, code: ${this.code}${message}${cause}`;
  },
};

/** Makes the records with which the layers of the R7 link fail. */
export class Errors {
  static {
    Classes.createClass(Errors, 'core.devices.pod.Errors');
  }

  static readonly SOURCES = SOURCES;
  static readonly ERROR_CODES = ERROR_CODES;
  static readonly ERROR_TEMPLATE = ERROR_TEMPLATE;
  static readonly errorGetCategory = errorGetCategory;

  static createError(
    source: SOURCES | null,
    code: string | null,
    message: unknown = '',
    cause: unknown = null,
  ): ErrorRecord {
    return { ...ERROR_TEMPLATE, source, code, message: String(message), cause };
  }
}
