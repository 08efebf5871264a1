import { beforeAll, expect, test } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import type { StringTable } from './Strings';
import { holdsMarkup } from './templates';

const TABLES = import.meta.glob('/res/locale/*/strings.ts');
const FEATURES = import.meta.glob<{ texts: StringTable }>('/res/locale/*/features.ts');
const ENGLISH_FEATURES = import.meta.glob<Record<string, StringTable>>(
  '/src/products/corvane/features/*/*exts.ts',
  {
    eager: true,
  },
);

const locales = Object.keys(TABLES).map((path) => path.split('/')[3]);

/** Texts whose values a language may leave out. */
const FREE = new Set(['CHANGE_USER_CONFIRM']);

let english: StringTable = {};

beforeAll(async () => {
  await TABLES['/res/locale/en_US/strings.ts']!();
  english = Object.assign(
    {},
    appDomain.strings_en_us,
    ...Object.values(ENGLISH_FEATURES).flatMap(Object.values),
  );
});

const placeholders = (text: unknown): string[] => (String(text).match(/\{\w+\}/g) ?? []).sort();

test.each(locales)(
  '%s has the placeholders of English, and markup only where it is expected',
  async (locale) => {
    await TABLES[`/res/locale/${locale}/strings.ts`]!();
    const features = await FEATURES[`/res/locale/${locale}/features.ts`]?.();
    const table = { ...appDomain[`strings_${locale.toLowerCase()}`], ...features?.texts };
    expect(Object.keys(table).length).toBeGreaterThan(500);
    for (const [id, text] of Object.entries(table)) {
      if (id in english && !FREE.has(id)) expect(placeholders(text), id).toEqual(placeholders(english[id]));
      if (/<\w|&#?\w+;/.test(String(text))) expect(holdsMarkup(id), id).toBe(true);
    }
  },
);
