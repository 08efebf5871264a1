import { readdirSync } from 'node:fs';
import { register } from 'tsx/esm/api';

// npm run texts: the words of the features that a language still has in English

register();
const { appDomain } = await import('../src/core/system/appDomain');
const features = '../src/products/corvane/features';

/** @param {string} folder */
const list = (folder) => readdirSync(new URL(folder, import.meta.url));

/** @type {Record<string, unknown>} */
const english = {};
for (const feature of list(features).filter((name) => !name.includes('.')))
  for (const file of list(`${features}/${feature}`).filter((name) => name.endsWith('exts.ts')))
    Object.assign(english, ...Object.values(await import(`${features}/${feature}/${file}`)));

// The format of a date has none.
/** @param {string} id */
const hasWords = (id) => /\p{L}/u.test(String(english[id]).replace(/\{\w+\}/g, ''));

for (const locale of list('../res/locale').filter((name) => !name.startsWith('en_'))) {
  await import(`../res/locale/${locale}/strings`);
  const { texts } = await import(`../res/locale/${locale}/features`);
  const own = { ...texts, ...appDomain[`strings_${locale.toLowerCase()}`] };
  const missing = Object.keys(english).filter((id) => !Object.hasOwn(own, id) && hasWords(id));
  console.log(`${locale}: ${missing.length ? missing.join(', ') : 'all there'}`);
}
