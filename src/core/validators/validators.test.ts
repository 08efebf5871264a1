import { afterEach, expect, test, vi } from 'vitest';
import { PhoneObject } from '#core/parsers/PhoneObject';
import { BaseValidator } from './BaseValidator';
import { DateValidator } from './DateValidator';
import { EmailsValidator } from './EmailsValidator';
import { EmailValidator } from './EmailValidator';
import { ValidatorEvent } from './events/ValidatorEvent';
import { IdValidator } from './IdValidator';
import { ImeiValidator } from './ImeiValidator';
import { IntValidator } from './IntValidator';
import type { IValidator } from './IValidator';
import { LoginValidator } from './LoginValidator';
import { NameValidator } from './NameValidator';
import { NumberValidator } from './NumberValidator';
import { PasswordValidator } from './PasswordValidator';
import { PhoneValidator } from './PhoneValidator';
import { PhoneValidatorSimple } from './PhoneValidatorSimple';
import { TextValidator } from './TextValidator';
import { TrackerNameValidator } from './TrackerNameValidator';
import { TrackerProfileIdValidator } from './TrackerProfileIdValidator';
import { VinValidator } from './VinValidator';

afterEach(() => void vi.useRealTimers());

test.each<[IValidator, string[], string[]]>([
  [new LoginValidator(), ['123456', 'a.b@c{'], ['', 'abcde', 'abc def', 'abcdef^']],
  [new PasswordValidator(), ['abcdefG1', 'abcdef1!'], ['abcdefg1', 'abcdG1!', 'abcdeG1^', 'abcd eG1']],
  [new IdValidator(), ['a', '~'], ['', 'ä', ' ', '^']],
  [
    new VinValidator(),
    ['wvwzzz1JZ3W386752'],
    ['wvwzzz1JZ3W38675', 'wvwzzz1JZ3W3867522', 'wvwzzz1JZ3W38675-'],
  ],
  [new ImeiValidator(), ['3a', 'a'.repeat(64)], ['', 'a'.repeat(65)]],
  [new TrackerProfileIdValidator(), ['1'], ['', 'a', '1'.repeat(65)]],
  [new NumberValidator(), ['0', '3.25', '12,5'], ['', '.5', '5.', '-1', '1'.repeat(65), '1.2.3']],
  [new NumberValidator(1, 3), ['999.99'], ['1000']],
  [new TextValidator(), [' a '], ['', ' \t\n\u00a0']],
  [
    new EmailsValidator(),
    ['a@b.de', ' a_b@c-d.info, 1@2.com ', 'anna+car@b.de'],
    ['', 'a@b.de , c@d.de', 'a@b.d', 'a@b.abcdefghi', '_a@b.de', '+a@b.de', 'a@b+c.de', 'a@b.de,', 'a@b'],
  ],
  [new EmailsValidator('', true), ['', 'a@b.de'], [' ', 'a']],
  [
    new EmailValidator(),
    ['a@b.de', 'Anna.b_c+shop@mail.my-firm.photography'],
    ['', ' a@b.de', 'a@b.d', 'a@b', '+a@b.de', 'a@b@c.de', `${'a'.repeat(250)}@b.de`],
  ],
  [new EmailValidator('', true), ['', 'a@b.de'], [' ', 'a']],
  [new IntValidator(1, 480), ['1', '480', '007'], ['', '0', '481', '-1', '1.5', ' 1', '0'.repeat(65)]],
  [new IntValidator(0, 65535), ['0'], ['65536']],
  [new IntValidator(5), ['5', '9999'], ['4', '10000']],
  [new NameValidator(), [' a ', 'ä'.repeat(255)], ['', ' \u00a0\ufeff', 'a'.repeat(256)]],
  [new NameValidator('', true), ['', '  '], ['a'.repeat(256)]],
  [new NameValidator('', false, 3), ['abc'], ['ab ']],
  [new TrackerNameValidator(), [' ', 'a'.repeat(63)], ['', 'a'.repeat(64)]],
  [new PhoneValidator(), ['7(495)1234567'], ['', '123']],
])('%o', (validator, valid, invalid) => {
  for (const text of valid) expect([text, validator.validate(text)]).toEqual([text, true]);
  for (const text of invalid) expect([text, validator.validate(text)]).toEqual([text, false]);
  expect(validator.getIsValid()).toBe(false);
});

test('a value given at once is judged at once', () => {
  expect(new LoginValidator('abcdef').getIsValid()).toBe(true);
  expect(new EmailsValidator('a@b.de').getIsValid()).toBe(true);
  expect(new NameValidator('Anna').getIsValid()).toBe(true);
  expect(new PhoneValidator(new PhoneObject()).getIsValid()).toBe(true);
});

test('a long list of addresses that fails at its end is decided at once', () => {
  const start = performance.now();
  expect(new EmailsValidator().validate(`${'a.b@c.d.de, '.repeat(10_000)}!`)).toBe(false);
  expect(performance.now() - start).toBeLessThan(2000);
});

test.each([
  ['', 1],
  ['123456789', 1],
  ['+1234567890', 1],
  ['1234567890', 0],
])('the simple phone number "%s" has the code %i', (phone, code) => {
  const validator = new PhoneValidatorSimple(10, 100);
  expect([validator.validate(phone), validator.getErrorCode()]).toEqual([code === 0, code]);
});

test('a period ends today at the latest and is not too long', () => {
  vi.useFakeTimers({ now: new Date(2024, 4, 5, 12) });
  const validator = new DateValidator();
  const [morning, noon, evening] = [8, 12, 20].map((hour) => new Date(2024, 4, 5, hour));
  expect(validator.validate(morning, noon)).toBe(true);
  expect(validator.validate(noon, morning)).toBe(false);
  expect(validator.validate(morning, evening)).toBe(false);
  expect(validator.validate(morning, evening, 0, true)).toBe(true);
  expect(validator.validate(morning, noon, 3_600_000)).toBe(false);
  expect(evening.getHours()).toBe(20);
});

test('a validator tells its result and its own message', () => {
  const validator = new BaseValidator({ isValid: true, errorMessage: 'No', triggerEvent: true });
  const listener = vi.fn();
  validator.on(ValidatorEvent.VALIDATE, listener);
  validator.validate();
  expect(listener).toHaveBeenCalledWith(expect.anything(), new ValidatorEvent({ isValid: true }));
  expect(validator.getErrorMessage()).toBe('No');
});
