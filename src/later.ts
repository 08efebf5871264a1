import { PushManagerFactory } from '#core/system/push/PushManagerFactory';
import { MeasurementManager } from '#core/utils/measurement/MeasurementManager';
import './products/corvane/skins/styles/later.css';
import './core/resources/defaultStrings';
import './core/resources/imageTable';
import { AccessLogManager } from '#core/access/AccessLogManager';
import { appDomain } from '#core/system/appDomain';
import { addSkins } from '#core/ui/common/addSkins';

/** Everything behind the entrance: the application loads it while its user signs in. */

import.meta.glob(
  [
    './core/ui/**/*.{ts,css}',
    './products/corvane/ui/**/*.{ts,css}',
    '!./**/sign_in/**',
    '!./core/ui/common/*.ts',
    '!./**/*.test.ts',
    '!./**/*.fixture.ts',
  ],
  { eager: true },
);

addSkins(
  import.meta.glob<string>(
    [
      './core/ui/**/*.html',
      './products/corvane/ui/**/*.html',
      '!./**/sign_in/**',
      '!./core/ui/common/*.html',
    ],
    { query: '?raw', import: 'default', eager: true },
  ),
);

const { app } = appDomain;
app.addManagers({ getAccessLogManager: () => new AccessLogManager() });
app.addLastingManagers({
  getMeasurementManager: () => MeasurementManager.createInstance(),
  getPushManager: () => PushManagerFactory.createInstance(),
});
// It registers the phone at each sign-in by itself.
app.getPushManager();
