import './products/corvane/skins/styles/index.css';
import { BaseApplication } from '#core/application/BaseApplication';
import { Consts } from '#core/consts/Consts';
import { accountUrls } from '#core/net/accountUrls';
import { provideModules } from '#core/system/loadModule';
import { settings } from '#platform/settings';
import './core/resources/carImages';
import './core/resources/localeTables';
import './products/corvane/application/Application';

/** The entrance: sign-in, PIN, the choice of a vehicle and its policies. Markup names its classes. */

import.meta.glob(
  [
    './core/ui/common/*.{ts,html}',
    './core/ui/sign_in/*.{ts,css,html}',
    './products/corvane/ui/*.ts',
    './products/corvane/ui/sign_in/*.{ts,css,html}',
    '!./**/*.test.ts',
    '!./**/*.fixture.ts',
  ],
  { eager: true },
);

provideModules({ 'src/later': () => import('./later') });

/** Starts the application. The deployment's settings are there. */
export function start(): void {
  Consts.configure(settings.constants);
  accountUrls.reset();
  BaseApplication.start();
}
