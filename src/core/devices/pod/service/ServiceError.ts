import type { ErrorCategory, LinkFailure } from '#core/devices/pod/Errors';

/** Why the background service failed, as it tells it. */
export interface ServiceErrorRecord {
  type: string;
  message: string;
  cause?: string;
}

/** The same with what the screens ask of an error of the R7 link. */
export interface ServiceError extends ServiceErrorRecord, LinkFailure {
  category?: ErrorCategory;
}

/** The words by which an error's type, or its cause, is told; the first that is found counts. */
const CATEGORIES: readonly [word: string, category: ErrorCategory][] = [
  ['Bluetooth', 'bluetooth'],
  ['R7Connector', 'r7Connector'],
  ['Timeout', 'timeout'],
];

const findByWord = (text: string): ErrorCategory | undefined =>
  CATEGORIES.find(([word]) => text.includes(word))?.[1];

export const toServiceError = (record: ServiceErrorRecord): ServiceError => ({
  ...record,
  getCategory() {
    const { type, message, cause = '' } = this;
    const isRefused = message.includes('NOT_AUTHORIZED');
    this.category ??= findByWord(type) ?? (isRefused ? 'auth' : (findByWord(cause) ?? 'other'));
    return this.category;
  },
  toString() {
    return `type: ${this.type}, message: ${this.message}, cause: ${this.cause ?? ''}`;
  },
});
