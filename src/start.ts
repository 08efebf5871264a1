import { BaseApplication } from '#core/application/BaseApplication';
import { Consts } from '#core/consts/Consts';
import { urls } from '#core/net/urls';
import { provideModules } from '#core/system/loadModule';
import { settings } from '#platform/settings';
import './core/rates/RateManager';
import './core/resources/defaultStrings';
import './core/resources/imageTable';
import './core/resources/localeTables';
import './core/trackers/TrackerManager';
import './products/corvane/application/Application';
import './products/corvane/ui/uiOptions';

/** The markup names the screens and controls by their classes, so all of them are registered at once. */
import.meta.glob(
  ['./core/ui/**/*.ts', './products/corvane/ui/**/*.ts', '!**/*.test.ts', '!**/*.fixture.ts'],
  { eager: true },
);

provideModules({ 'src/products/corvane/skins': () => import('./products/corvane/skins/skins') });

/** Starts the application. The deployment's settings are there. */
export function start(): void {
  Consts.configure(settings.constants);
  urls.reset();
  BaseApplication.start();
}
