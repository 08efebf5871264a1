import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { startOwnService } from '#core/net/service.fixture';
import { RateManager } from '#core/rates/RateManager';
import { putApp } from '#core/user/putApp.fixture';
import { User } from '#core/user/User';
import type { ITracker } from './ITracker';
import { TrackerManager } from './TrackerManager';

/** Ends what the account of the last test still does. */
let leave = () => {};

/** A customer who has just signed in to a service of his own, with his managers. */
export async function openAccount(login = 'anna.berg') {
  leave();
  const service = await startOwnService();
  const user = new User();
  const rateManager = new RateManager();
  const trackerManager = new TrackerManager();
  const selected: { tracker: ITracker | null } = { tracker: null };
  putApp({
    getLang: () => 'en',
    getLocale: () => 'en_US',
    getUser: () => user,
    getTracker: () => selected.tracker,
  });
  await user.authorize({ login, pass: 'Lighthouse7' });
  user.setParams({ rateManager });
  rateManager.setParams({ user, trackerManager });
  trackerManager.setParams({ user });
  leave = () => {
    for (const manager of [rateManager, trackerManager, user]) manager.release();
  };
  return { service, user, rateManager, trackerManager, selected };
}

export type Account = Awaited<ReturnType<typeof openAccount>>;

/** The kind, number and text with which a request was refused. */
export const readFailure = (request: Outcome<unknown[], RequestFailure | []>): Promise<unknown[]> =>
  new Promise((resolve, reject) => {
    request.done(() => reject(new Error('The request was not refused')));
    request.fail((...failure) => resolve(failure.slice(1, 4)));
  });
