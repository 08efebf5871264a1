import { expect, test } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { ActivationTask } from '#core/trackers/profiles/ActivationTask';
import { signIn, startApplication } from '#products/corvane/application/running.fixture';

test('who loses his session while he waits for the activation goes on waiting', async () => {
  const { app, container, service } = await startApplication({
    mainMenuPage: 'Page',
    trackerActivationPage: 'TrackerActivation',
  });
  await signIn('ida.falk');
  Object.assign(ActivationTask, { CHECK_TIMEOUT: 1000 });
  const tracker = app.getTrackerManager().getTrackers().toArray()[1];
  const answer = async (text: string) => {
    const dialog = screen.getByRole('alertdialog').filter({ hasText: text });
    await dialog.getByRole('button').click();
  };
  app.setTracker(tracker);
  container.setActivePageId('trackerActivationPage');
  await expect.poll(() => container.getActivePageId()).toBe('trackerActivationPage');
  await commands.endSessions(service);
  await answer('Error during activation');
  app.getUser().loadCheckExpireSession();
  await answer('New login will be now executed');
  await expect.poll(() => app.getTracker()).not.toBe(tracker);
  await commands.changeWorld(service, { vehicles: { [tracker.getImei()]: { isActivated: true } } });
  await answer('activated successfully');
  await expect.poll(() => container.getActivePageId()).toBe('mainMenuPage');
  await commands.stopService(service);
});
