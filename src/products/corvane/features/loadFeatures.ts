import { getLocaleLang, getLocaleRegion } from '#core/application/locale';
import { Log } from '#core/debug/Log';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { settings } from '#platform/settings';
import type { FeatureTexts } from './FeatureTexts';

const FEATURES = import.meta.glob('./*/index.ts');
/** What must be among the settings too: the logs of a feature would go to this site otherwise. */
const NEEDS: Record<string, (keyof typeof settings)[]> = {
  r7: ['podServer', 'podPackets'],
  selfTracking: ['podServer'],
};
const TEXTS = import.meta.glob<{ texts: FeatureTexts }>('/res/locale/*/features.ts');

/** Loads what this deployment offers, one after the other: so do the rows of the menu follow each other. */
export async function loadFeatures(): Promise<void> {
  if (settings.features.length) await loadTexts();
  for (const name of settings.features) {
    const load = FEATURES[`./${name}/index.ts`];
    const missing = NEEDS[name]?.filter((entry) => !settings[entry]) ?? [];
    if (!load) Log.error(`The settings name a feature that is not there: ${name}`);
    else if (missing.length) Log.error(`The feature ${name} needs ${missing.join(', ')} in the settings`);
    else await load();
  }
}

/** The features themselves bring their words in English, for want of others. */
async function loadTexts(): Promise<void> {
  const locale = Strings.getLocale();
  const load = TEXTS[`/res/locale/${getLocaleLang(locale)}_${getLocaleRegion(locale)}/features.ts`];
  try {
    if (load) appDomain.strings = { ...appDomain.strings, ...(await load()).texts };
  } catch (error) {
    Log.error(`The features have no texts in ${locale}: ${error}`);
  }
}
