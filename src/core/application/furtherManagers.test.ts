import { expect, test } from 'vitest';
import { startOwnService } from '#core/net/service.fixture';
import { appDomain } from '#core/system/appDomain';
import { signInWithoutScreens, startWithoutScreens } from './application.fixture';

test('a product that wants further managers has them from the application object, each user his own', async () => {
  await startOwnService();
  const app = await startWithoutScreens();
  await import('./furtherManagers');
  const countProfiles = async () => {
    const manager = appDomain.app.getTrackerProfileManager();
    await manager.loadProfiles();
    return manager.getProfiles().getLength();
  };
  await signInWithoutScreens('anna.berg');
  expect(await countProfiles()).toBe(3);
  const commandManager = appDomain.app.getAdminCommandManager();
  commandManager.loadPerTrackerCommands();
  await commandManager.checkLoaded();
  expect(commandManager.getCollection().getLength()).toBe(3);
  app.changeUser();
  await signInWithoutScreens('paul.lind');
  expect(await countProfiles()).toBe(1);
  app.getUser().release();
});
