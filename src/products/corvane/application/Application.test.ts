import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { ApplicationEvent } from '#core/application/IApplication';
import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import type { Application } from './Application';
import { signIn, startApplication } from './running.fixture';

let app: Application;

beforeAll(async () => {
  const running = await startApplication({ loginPage: 'Page' });
  app = running.app;
});

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  app.getPinManager().setPin('1234');
  app.setTracker(app.getTrackerManager().getTrackers().toArray()[1]);
});

test('a choice of tracker is told once', () => {
  const heard = vi.fn();
  app.on(ApplicationEvent.TRACKER_CHANGED, (_, tracker) => heard(tracker));
  const [tracker] = app.getTrackerManager().getTrackers().toArray();
  app.setTracker(tracker);
  app.setTracker(tracker);
  app.setTracker(null);
  expect(heard.mock.calls).toEqual([[tracker], [null]]);
});

const SAME_USER = { keepPin: true, keepUserCache: true, createNewUser: false };

test.each<[string, UserChangeOptions | undefined, kept: boolean]>([
  ['nothing of a user who leaves stays but the tracker to return to', undefined, false],
  ['a user who stays keeps his PIN, his password and his tracker', SAME_USER, true],
])('%s', (_, options, isKept) => {
  const [user, tracker, trackerManager] = [app.getUser(), app.getTracker()!, app.getTrackerManager()];
  const selectedThen = new Promise((resolve) =>
    app.on(ApplicationEvent.APP_CHANGE_USER, () => resolve(app.getTracker()?.getImei())),
  );
  app.changeUser(options);
  expect(app.getUser() === user).toBe(isKept);
  expect(app.getPinManager().getPin()).toBe(isKept ? '1234' : '');
  expect(Boolean(app.getLocalStorage().getItem('userData_loginPass'))).toBe(isKept);
  expect(app.getTrackerManager()).not.toBe(trackerManager);
  expect(app.getLocalStorage().getItem('selectedTrackerImei')).toBe(tracker.getImei());
  return expect(selectedThen).resolves.toBe(isKept ? tracker.getImei() : undefined);
});
