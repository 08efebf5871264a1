import { beforeAll, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { ActivationTask } from '#core/trackers/profiles/ActivationTask';
import {
  isOpen,
  open,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'Page',
    pinPage: 'Page',
    trackerChooserPage: 'Page',
    trackerActivationPage: 'TrackerActivation',
  });
  await signIn('ida.falk');
  Object.assign(ActivationTask, { CHECK_TIMEOUT: 1000 });
});

/** Closes whatever is told meanwhile: who notices first that the session has ended is a matter of chance. */
const closeAlerts = async (isDone: () => boolean) => {
  const button = screen.getByRole('alertdialog').getByRole('button').first();
  while (!isDone()) await button.click({ timeout: 300 }).catch(() => undefined);
};

test('who had to enter his PIN before he read of a lost check is followed by one check, not by two', async () => {
  const { app, container, service, uiManager } = running;
  const [own, camper] = app.getTrackerManager().getTrackers().toArray();
  const startCheck = vi.spyOn(ActivationTask.prototype, 'startCheck');
  app.setTracker(camper);
  await commands.breakNext(service, 'ContractStatusCheck.aspx', 'cut');
  container.setActivePageId('trackerActivationPage');
  const alert = screen.getByRole('alertdialog');
  await expect.element(alert).toBeVisible();
  uiManager.showPin();
  await isOpen('pinPage');
  app.getPinManager().validate('1234');
  await open('trackerActivationPage');
  await alert.getByRole('button').click();
  await settle();
  expect(startCheck).toHaveBeenCalledTimes(2);
  app.setTracker(own);
  await open('mainMenuPage');
});

test.each([
  ['a check that gets lost', ['ContractStatusCheck.aspx'], 1],
  ['a sign-in without a connection', ['sf/Login.aspx', 'selector/xml'], 2],
])('%s does not end the wait for the activation', async (_, paths, attempts) => {
  const { app, container, service } = running;
  const [tracker] = app.getTrackerManager().getTrackers().toArray();
  const countLast = async () => (await commands.readRequests(service, paths.at(-1)!)).length;
  const before = await countLast();
  tracker.setIsActivated(false);
  app.setTracker(tracker);
  for (const path of paths) await commands.breakEvery(service, path, 'cut');
  container.setActivePageId('trackerActivationPage');
  await expect.poll(countLast).toBe(before + attempts);
  await commands.repair(service);
  await closeAlerts(() => container.getActivePageId() === 'mainMenuPage');
});

test('who loses his session while he waits for the activation goes on waiting', async () => {
  const { app, container, service } = running;
  const tracker = app.getTrackerManager().getTrackers().toArray()[1];
  app.setTracker(tracker);
  container.setActivePageId('trackerActivationPage');
  await isOpen('trackerActivationPage');
  await commands.endSessions(service);
  app.getUser().loadCheckExpireSession();
  await closeAlerts(() => app.getTracker() !== tracker && app.getTracker() !== null);
  await commands.changeWorld(service, { vehicles: { [tracker.getImei()]: { isActivated: true } } });
  await closeAlerts(() => container.getActivePageId() === 'mainMenuPage');
});

test('who waits for a tracker that leaves his account is led on', async () => {
  const { app, container, service } = running;
  const [own, camper] = app.getTrackerManager().getTrackers().toArray();
  camper.setIsActivated(false);
  app.setTracker(camper);
  await open('trackerActivationPage');
  await commands.changeWorld(service, { accounts: { 'ida.falk': { vehicles: [own.getImei()] } } });
  await closeAlerts(() => container.getActivePageId() === 'mainMenuPage');
  expect(app.getTracker()).toBe(own);
});
