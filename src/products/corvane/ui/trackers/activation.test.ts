import { afterAll, beforeAll, expect, test } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { ActivationTask } from '#core/trackers/profiles/ActivationTask';
import { signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'Page',
    trackerActivationPage: 'TrackerActivation',
  });
  await signIn('ida.falk');
  Object.assign(ActivationTask, { CHECK_TIMEOUT: 1000 });
});
afterAll(() => commands.stopService(running.service));

const isOpen = (pageId: string) => expect.poll(() => running.container.getActivePageId()).toBe(pageId);

const answer = (text: string) =>
  screen.getByRole('alertdialog').filter({ hasText: text }).getByRole('button').click();

test('who loses his session while he waits for the activation goes on waiting', async () => {
  const { app, container, service } = running;
  const tracker = app.getTrackerManager().getTrackers().toArray()[1];
  app.setTracker(tracker);
  container.setActivePageId('trackerActivationPage');
  await isOpen('trackerActivationPage');
  await commands.endSessions(service);
  await answer('Error during activation');
  app.getUser().loadCheckExpireSession();
  await answer('New login will be now executed');
  await expect.poll(() => [null, tracker].includes(app.getTracker() as typeof tracker)).toBe(false);
  await commands.changeWorld(service, { vehicles: { [tracker.getImei()]: { isActivated: true } } });
  await answer('activated successfully');
  await isOpen('mainMenuPage');
});
