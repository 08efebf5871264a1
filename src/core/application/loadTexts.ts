import type { Outcome } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import { setPageLanguage } from '#platform/language';
import { getLanguageTag, getNearestLocale } from './locale';

/** Fetches the words that serve a locale best, by default the user's, and tells the browser their language. */
export const loadTexts = (locale?: string): Outcome<[], []> =>
  Strings.setLocale(getNearestLocale(locale)).done(() =>
    setPageLanguage(getLanguageTag(Strings.getLocale())),
  );
