import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import type { Outcome } from '#core/base/Deferred';
import { type Account, openAccount } from '#core/trackers/account.fixture';
import { answered, hurryUntil } from '#platform/answers.fixture';
import { ActivationStatus } from './ActivationStatus';
import { ActivationTask } from './ActivationTask';

const { ACTIVATING, ERROR, INSTALLED, NONE } = ActivationStatus;
const PAGE = 'ContractStatusCheck.aspx';

let account: Account;
let task: ActivationTask;

beforeEach(async () => {
  account = await openAccount('ida.falk');
  await account.user.load();
  task = new ActivationTask(account.trackerManager.getTrackers().toArray()[1].getImei());
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
});
afterEach(() => void vi.useRealTimers());

const countQuestions = async () => (await commands.readRequests(account.service, PAGE)).length;

const ended = (check: Outcome) => hurryUntil(() => expect(check.state()).not.toBe('pending'));

test('the server is asked every five seconds, until the unit works', async () => {
  const seen: ActivationStatus[] = [];
  for (const contract of ['', '<contract><installationstatus>True</installationstatus></contract>'])
    await commands.breakNext(account.service, PAGE, { body: `<root>${contract}<a>1</a></root>` });
  await commands.changeWorld(account.service, { vehicles: { [task.getImei()]: { isActivated: true } } });
  const start = Date.now();
  const check = task.startCheck().progress((status) => seen.push(status));
  expect([task.startCheck() === check, task.getStatus()]).toEqual([true, ACTIVATING]);
  await ended(check);
  expect(Date.now() - start).toBeGreaterThanOrEqual(15_000);
  expect([await countQuestions(), seen, task.getStatusName()]).toEqual([3, [INSTALLED], 'Installed']);
});

test('a failure ends the check, and the next one begins anew', async () => {
  await commands.breakNext(account.service, PAGE, { status: 500 });
  const check = task.startCheck();
  await ended(check);
  expect([check.state(), task.getStatus()]).toEqual(['rejected', ERROR]);
  expect([task.startCheck().state(), task.getStatus()]).toEqual(['pending', ACTIVATING]);
});

test('the answer for another tracker is none for the one that is asked about now', async () => {
  const [, other] = account.trackerManager.getTrackers().toArray();
  const isActivated = { isActivated: true };
  await commands.changeWorld(account.service, { vehicles: { [task.getImei()]: isActivated } });
  await commands.breakNext(account.service, PAGE, { pause: 50 });
  const check = task.startCheck();
  vi.advanceTimersByTime(5000);
  task.setImei(`${other.getImei()}0`);
  expect(task.getStatus()).toBe(NONE);
  expect([task.startCheck() === check, task.getStatus()]).toEqual([true, ACTIVATING]);
  await ended(check);
  expect([check.state(), await countQuestions()]).toEqual(['rejected', 2]);
});

test('after a stop neither an answer nor a failure counts', async () => {
  const onEnd = vi.fn();
  for (const fault of [{ pause: 100 }, { status: 500 }]) {
    task.startCheck().always(onEnd);
    await commands.breakNext(account.service, PAGE, fault);
    vi.advanceTimersByTime(5000);
    task.stopCheck();
    await expect.poll(countQuestions).toBeGreaterThan(0);
  }
  await answered();
  expect([task.getStatus(), onEnd.mock.calls]).toEqual([NONE, []]);
});
