import { afterEach, expect, test, vi } from 'vitest';
import { storage } from '#platform/storage';
import { CURRENT_LANGUAGE_KEY, getLanguageTag, getLocale, getNearestLocale } from './locale';

const setPhoneLanguage = (language: string) =>
  void vi.spyOn(Navigator.prototype, 'language', 'get').mockReturnValue(language);

afterEach(() => {
  vi.restoreAllMocks();
  storage.removeItem(CURRENT_LANGUAGE_KEY);
});

test.each([
  ['es-AR', 'es_AR', 'es_XL'],
  ['en-us', 'en_US', 'en_US'],
  ['de', 'de', 'de_DE'],
  ['zh-Hans-CN', 'zh_CN', 'zh_CN'],
  ['pt-BR', 'pt_BR', 'pt_PT'],
  ['kk-KZ', 'kk_KZ', 'ru_RU'],
  ['ja-JP', 'ja_JP', 'en_US'],
  ['', 'ru_RU', 'ru_RU'],
])('a phone set to "%s" has the locale %s and gets the texts of %s', (language, locale, nearest) => {
  setPhoneLanguage(language);
  expect(getLocale()).toBe(locale);
  expect(getNearestLocale()).toBe(nearest);
});

test('the choice of the user wins over the language of the phone', () => {
  setPhoneLanguage('en-US');
  storage.setItem(CURRENT_LANGUAGE_KEY, 'fr_FR');
  expect(getLocale()).toBe('fr_FR');
});

test('another list can be offered', () => {
  expect(getNearestLocale('fr_FR', ['de_DE', 'en_GB'])).toBe('en_GB');
  expect(getNearestLocale('fr_FR', ['de_DE', 'it_IT'])).toBe('de_DE');
});

test.each([
  ['de_de', 'de-DE'],
  ['sr_sr', 'sr-Latn'],
  ['es_xl', 'es-419'],
])('the texts of %s are in "%s"', (locale, tag) => {
  expect(getLanguageTag(locale)).toBe(tag);
});
