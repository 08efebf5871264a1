import { expect, test } from 'vitest';
import { ERROR_CODES, type ErrorCategory, Errors, SOURCES } from './Errors';

const { BLUETOOTH, COMMAND_MANAGER, R7_CONNECTOR } = SOURCES;

test.each<[SOURCES, string, ErrorCategory]>([
  [COMMAND_MANAGER, ERROR_CODES.NOT_AUTHORIZED, 'auth'],
  [BLUETOOTH, ERROR_CODES.OPERATION_TIMEOUT, 'timeout'],
  [BLUETOOTH, 'connect', 'bluetooth'],
  [R7_CONNECTOR, ERROR_CODES.PREVIOUS_REJECTED, 'r7Connector'],
  [COMMAND_MANAGER, ERROR_CODES.BAD_FORMAT, 'other'],
])('a failure of %s with %s is of the kind %s, whatever caused it', (source, code, category) => {
  const cause = Errors.createError(COMMAND_MANAGER, ERROR_CODES.OPERATION_TIMEOUT);
  const error = Errors.createError(source, code, undefined, cause);
  expect(error.getCategory()).toBe(category);
  error.code = ERROR_CODES.OPERATION_TIMEOUT;
  expect(error.getCategory()).toBe(category);
});

test('the text of an error holds those underneath', () => {
  const inner = Errors.createError(BLUETOOTH, 'write', new Error('gone'));
  const outer = Errors.createError(R7_CONNECTOR, null, '', inner);
  expect(String(outer)).toBe(
    'source: R7_CONNECTOR, code: null, cause:{source: BLUETOOTH, code: write, message: Error: gone}',
  );
});
