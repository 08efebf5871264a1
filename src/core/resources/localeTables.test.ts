import { beforeAll, expect, test } from 'vitest';
import { consts } from '#core/consts/constants';
import { appDomain } from '#core/system/appDomain';
import { defaultStrings } from './defaultStrings';
import type { StringTable } from './Strings';
import { holdsMarkup } from './templates';

const TABLES = import.meta.glob('/res/locale/*/strings.ts');
const FEATURES = import.meta.glob<{ texts: StringTable }>('/res/locale/*/features.ts');
const ENGLISH_FEATURES = import.meta.glob<Record<string, StringTable>>(
  ['/src/products/corvane/features/*/*exts.ts', '/src/core/ui/*/texts.ts'],
  {
    eager: true,
  },
);
const TEMPLATES = import.meta.glob<string>('/src/**/*.html', {
  query: '?raw',
  import: 'default',
  eager: true,
});

const locales = [...new Set(consts.STRING_LOCALES)];

/** Texts whose values a language may leave out. */
const FREE = new Set(['CHANGE_USER_CONFIRM']);

/** Headings that only some languages have. */
const OPTIONAL = new Set(['POSITION_FREQUENCY', 'SETTINGS_FOR_DATA_LIFE_TIME']);

const englishFeatures: StringTable = Object.assign(
  {},
  ...Object.values(ENGLISH_FEATURES).flatMap((module) => Object.values(module)),
);

let english: StringTable = {};

beforeAll(async () => {
  await TABLES['/res/locale/en_US/strings.ts']!();
  english = appDomain.strings_en_us!;
});

const placeholders = (text: unknown): string[] => (String(text).match(/\{\w+\}/g) ?? []).sort();

test.each(locales)(
  '%s has every text, its placeholders, and markup only where it is expected',
  async (locale) => {
    await TABLES[`/res/locale/${locale}/strings.ts`]!();
    const features = await FEATURES[`/res/locale/${locale}/features.ts`]?.();
    const table = appDomain[`strings_${locale.toLowerCase()}`]!;
    expect(Object.keys(english).filter((id) => !Object.hasOwn(table, id))).toEqual([]);
    for (const [id, text] of Object.entries({ ...features?.texts, ...table })) {
      const original = english[id] ?? englishFeatures[id];
      if (original && !FREE.has(id)) expect(placeholders(text), id).toEqual(placeholders(original));
      if (/<\w|&#?\w+;/.test(String(text))) expect(holdsMarkup(id), id).toBe(true);
    }
  },
);

test('every text that a template names is there in English', () => {
  const known = { ...english, ...englishFeatures, ...defaultStrings };
  const markup = Object.values(TEMPLATES).join();
  const named = [...markup.matchAll(/-id="([A-Z]\w*)"/g)].map(([, id]) => id!);
  expect(named).toContain('SAVE');
  expect(named.filter((id) => !Object.hasOwn(known, id) && !OPTIONAL.has(id))).toEqual([]);
});
