import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { appDomain } from '#core/system/appDomain';
import { signIn, startApplication, startService } from './application.fixture';

test('a product that wants further managers has them from the application object, each user his own', async () => {
  const service = await startService();
  const app = await startApplication();
  await import('./furtherManagers');
  await signIn('anna.berg');
  const profiles = appDomain.app.getTrackerProfileManager();
  await profiles.loadProfiles();
  expect(profiles.getProfiles().getLength()).toBe(3);
  app.changeUser();
  await signIn('paul.lind');
  await appDomain.app.getTrackerProfileManager().loadProfiles();
  expect(appDomain.app.getTrackerProfileManager().getProfiles().getLength()).toBe(1);
  app.getUser().release();
  await commands.stopService(service);
});
