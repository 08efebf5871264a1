import { AccessLogManager } from '#core/access/AccessLogManager';
import { appDomain } from '#core/system/appDomain';
import { addSkins } from '#core/ui/common/addSkins';

/** Everything behind the entrance: the application loads it while its user signs in. */

import.meta.glob(
  [
    './core/ui/**/*.ts',
    './products/corvane/ui/**/*.ts',
    '!./**/sign_in/**',
    '!./core/ui/common/**',
    '!./**/*.test.ts',
    '!./**/*.fixture.ts',
  ],
  { eager: true },
);

addSkins(
  import.meta.glob<string>(
    ['./core/ui/**/*.html', './products/corvane/ui/**/*.html', '!./**/sign_in/**', '!./core/ui/common/**'],
    { query: '?raw', import: 'default', eager: true },
  ),
);

appDomain.app.addManagers({ getAccessLogManager: () => new AccessLogManager() });
