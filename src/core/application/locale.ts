import { consts } from '#core/consts/constants';
import { getLanguage } from '#platform/language';
import { storage } from '#platform/storage';

/** Where the user's own choice of a locale is kept. */
export const CURRENT_LANGUAGE_KEY = 'currentLanguage';

const DEFAULT_LOCALE = 'ru_RU';

/** Languages without texts of their own whose speakers are better served by another than by English. */
const SIMILAR_LANGUAGES: Partial<Record<string, string>> = { ua: 'ru', be: 'ru', kk: 'ru' };

const split = (locale: string): string[] => locale.split(/[-_]/);

/** "en" of "en_US". */
export const getLocaleLang = (locale: string): string => split(locale)[0];

/** "US" of "en_us", "CN" of "zh-Hans-CN"; none of "de". */
export function getLocaleRegion(locale: string): string | undefined {
  const [, second, third] = split(locale);
  const isScript = /^[a-z]{4}$/i.test(second ?? '');
  return (isScript ? third : second)?.toUpperCase();
}

/** The user's locale: his choice, else the phone's. It need not be one that there are texts for. */
export function getLocale(): string {
  const locale = storage.getItem(CURRENT_LANGUAGE_KEY) || getLanguage();
  if (!locale) return DEFAULT_LOCALE;
  const region = getLocaleRegion(locale);
  return region ? `${getLocaleLang(locale)}_${region}` : getLocaleLang(locale);
}

/** Locales of ours that name no country, and what a browser calls them. */
const LANGUAGE_TAGS: Partial<Record<string, string>> = {
  es_XL: 'es-419',
  sl_SL: 'sl',
  sr_SR: 'sr-Latn',
  zh_CN: 'zh-Hans',
};

/** What a browser calls the language of a locale: "de-DE" for "de_de". */
export function getLanguageTag(locale: string): string {
  const id = [getLocaleLang(locale), getLocaleRegion(locale)].join('_');
  return LANGUAGE_TAGS[id] ?? id.replace('_', '-');
}

/** The offered locale that serves a locale best: itself, its language, a similar language, English. */
export function getNearestLocale(locale = getLocale(), offered: readonly string[] = []): string {
  const locales = offered.length ? offered : consts.STRING_LOCALES;
  if (locales.includes(locale)) return locale;
  const ofLanguage = (language: string) => locales.find((one) => getLocaleLang(one) === language);
  const language = getLocaleLang(locale);
  return ofLanguage(language) ?? ofLanguage(SIMILAR_LANGUAGES[language] ?? 'en') ?? locales[0] ?? 'en_US';
}
