import './products/corvane/skins/styles/index.css';
import { LocalStorage } from '#core/storages/LocalStorage';
import { provideModules } from '#core/system/loadModule';
import { openProtectedStorage } from '#platform/protectedStorage';
import { loadSettings } from '#platform/settings';
import { start } from './start';

const locales = import.meta.glob('../res/locale/*/*.ts');

provideModules({
  'src/products/corvane/skins': () => import('./products/corvane/skins/skins'),
  ...Object.fromEntries(Object.entries(locales).map(([path, load]) => [path.slice(3, -3), load])),
});

try {
  await Promise.all([loadSettings(), openProtectedStorage(LocalStorage.CREDENTIAL_KEYS)]);
  start();
} catch (error) {
  const message = `The settings of this application can't be read. (${(error as Error).message})`;
  document.getElementById('splash')?.replaceChildren(message);
}
