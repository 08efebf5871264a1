import { afterEach, expect, test } from 'vitest';
import { consts } from '#core/consts/constants';
import { DateParser } from './DateParser';
import { PhoneParser } from './PhoneParser';

afterEach(() => {
  consts.PHONE_COUNTRY_ID = undefined;
});

test.each([
  ['31.12.2020', 'dd.MM.yyyy', new Date(2020, 11, 31)],
  ['2020-12-31', 'yyyy/MM/dd', new Date(2020, 11, 31)],
  ['32.01.2020', 'dd.MM.yyyy', new Date(2020, 1, 1)],
  ['15.00.2020', 'dd.MM.yyyy', null],
  ['xx.01.2020', 'dd.MM.yyyy', null],
  ['31/12', 'dd/MM/yyyy', null],
  ['31.12.2020', 'dd.MM', null],
  ['31.12.2020', 'dd.MM.yy', null],
])('the date %s read as %s', (text, format, date) => {
  expect(new DateParser(text, format).getResult()).toEqual(date);
});

test('a date that does not fit leaves no earlier one behind', () => {
  const parser = new DateParser('31.12.2020', 'dd.MM.yyyy');
  expect(parser.parse('31', 'dd.MM.yyyy')).toBeNull();
  expect(parser.getResult()).toBeNull();
});

test.each([
  ['', '7(495)1234567', '7(495)1234567'],
  ['', '7(495)1234567 89', '7(495)1234567 89'],
  ['', '7(495)12345678', '7(495)1234567 8'],
  ['', '380(44)1234', '380(44)1234'],
  ['', '7(495)123', undefined],
  ['', '1234(1)12345', undefined],
  ['', '74951234567', undefined],
  ['7', '7(495)1234567', '7(495)1234567'],
  ['7', '74951234567', '7(495)1234567'],
  ['7', '7(49512)12345', '7(49512)12345'],
  ['7', '7(495)12345', undefined],
  ['7', '8(495)1234567', undefined],
  ['44', '44(495)12345', '44(495)12345'],
])('with the country "%s" the number %s', (country, text, parsed) => {
  consts.PHONE_COUNTRY_ID = country;
  expect(new PhoneParser(text).getResult()?.toString()).toBe(parsed);
});

test('a telephone number without brackets', () => {
  const phone = new PhoneParser('7(495)1234567 89').getResult()?.clone();
  expect(phone?.toString(true)).toBe('74951234567 89');
});
