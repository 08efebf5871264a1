import './products/corvane/skins/styles/index.css';
import { provideModules } from '#core/system/loadModule';
import { openProtectedStorage } from '#platform/protectedStorage';
import { loadSettings } from '#platform/settings';
import { start } from './start';

/** The secrets that the application reads at once, so they are there before it is made. */
const SECRETS = ['pin', 'userData_loginPass', 'userData_authorize'];

const locales = import.meta.glob('../res/locale/*/*.ts');

provideModules({
  'src/products/corvane/skins': () => import('./products/corvane/skins/skins'),
  ...Object.fromEntries(Object.entries(locales).map(([path, load]) => [path.slice(3, -3), load])),
});

try {
  await Promise.all([loadSettings(), openProtectedStorage(SECRETS)]);
  start();
} catch (error) {
  const message = `The settings of this application can't be read. (${(error as Error).message})`;
  document.getElementById('splash')?.replaceChildren(message);
}
