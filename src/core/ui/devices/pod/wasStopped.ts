import { ERROR_CODES } from '#core/devices/pod/Errors';

/** A stop that the user asked for is no failure. The background service tells of it within its message only. */
export const wasStopped = (error: unknown): boolean => String(error).includes(ERROR_CODES.CANCELED);
