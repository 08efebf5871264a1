import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { type Account, openAccount, readFailure } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import type { IPolicy } from './IPolicy';
import { PolicyManager } from './PolicyManager';
import { UserPolicyManager } from './UserPolicyManager';

let account: Account;
let manager: PolicyManager;
let car: ITracker;
let van: ITracker;

beforeEach(async () => {
  account = await openAccount();
  manager = new PolicyManager();
  await account.user.load();
  [car, van] = account.trackerManager.getTrackers().toArray();
});

const list = (policies: IHashTableCollection<IPolicy>) =>
  policies.toArray().map((policy) => [policy.getIndex(), policy.getName()]);

const LISTED = [
  [0, 'Positions and trips'],
  [1, 'Service messages'],
];

test('each tracker has the policies of its own contract', async () => {
  const onChange = vi.fn();
  manager.getAccessLog(van).onCBChange(onChange);
  await manager.load(van);
  expect([list(manager.getAccessLog(van)), list(manager.getAccessLog(car))]).toEqual([LISTED, []]);
  expect(onChange).toHaveBeenCalledTimes(1);
});

test('a policy keeps its place; one that is no longer listed goes', async () => {
  await manager.load(van);
  const policies = manager.getAccessLog(van);
  const [, messages] = policies.toArray();
  const reply = { policies: { name: 'Messages', url: messages.getUrl() } };
  await commands.breakNext(account.service, 'policies.aspx', { body: JSON.stringify(reply) });
  await manager.load(van);
  expect(list(policies)).toEqual([[1, 'Messages']]);
  expect(policies.getItemAt(0)).toBe(messages);
});

test('the answer goes to the contract; the tracker is for the screen to change', async () => {
  const isAccepted = async () =>
    (await commands.readWorld(account.service)).vehicles[van.getImei()].policyAccepted;
  for (const accepted of [true, false]) {
    await manager.policyAcceptedContractUpdate(van, accepted);
    expect(await isAccepted()).toBe(accepted);
    expect(van.getPolicyAccepted()).toBe(false);
  }
});

test('a failure tells its reason and leaves the policies as they were', async () => {
  await manager.load(van);
  await commands.endSessions(account.service);
  const expired = ['error', 100201, 'The session has expired.'];
  expect(await readFailure(manager.load(van))).toEqual(expired);
  expect(await readFailure(manager.policyAcceptedContractUpdate(van, true))).toEqual(expired);
  expect(list(manager.getAccessLog(van))).toEqual(LISTED);
});

test('an answer that comes when the user has gone changes nothing', async () => {
  const load = manager.load(van);
  manager.release();
  expect(await readFailure(load)).toEqual([-1, 'cancelled']);
  expect(list(manager.getAccessLog(van))).toEqual([]);
});

test('an account can have policies as a whole', async () => {
  const userPolicies = new UserPolicyManager();
  await userPolicies.load();
  expect(list(userPolicies.getAccessLog())).toEqual(LISTED);
  await userPolicies.policyAcceptedContractUpdate(false);
  const { accounts, vehicles } = await commands.readWorld(account.service);
  expect([accounts['anna.berg'].policyAccepted, vehicles[car.getImei()].policyAccepted]).toEqual([
    false,
    true,
  ]);
});
