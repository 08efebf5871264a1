import { Log } from '#core/debug/Log';
import { settings } from '#platform/settings';

const FEATURES = import.meta.glob('./*/index.ts');

/** Loads what this deployment offers, one after the other: so do the rows of the menu follow each other. */
export async function loadFeatures(): Promise<void> {
  for (const name of settings.features) {
    const load = FEATURES[`./${name}/index.ts`];
    if (load) await load();
    else Log.error(`The settings name a feature that is not there: ${name}`);
  }
}
