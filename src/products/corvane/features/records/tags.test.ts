import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import type { Button } from '#core/ui/common/Button';
import type { List } from '#core/ui/common/List';
import type { Page } from '#core/ui/common/Page';
import { tapControl } from '#core/ui/common/page.fixture';
import type { TextInput } from '#core/ui/common/TextInput';
import { answered, hurryUntil } from '#platform/answers.fixture';
import {
  isOpen,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

const { app, service, container } = await startApplication({}, ['records']);
const getPage = () => container.getPage<Page>('tagBindingPage')!;

const asked = (path: string) => commands.readRequests(service, path);
const isVisible = (id: string) => getPage().ui(id)!.getVisible();
const canPress = (id: string) => !getPage().ui<Button>(id)!.getDisabled();
const wait = (seconds: number) => void vi.advanceTimersByTime(seconds * 1000);
const press = (id: string) => {
  wait(1);
  tapControl(getPage().ui(id)!);
  wait(1);
};

async function open(id: string): Promise<void> {
  container.setActivePageId(id);
  await hurryUntil(() => expect(container.getActivePageId()).toBe(id));
}

/** Begins with another tag. */
async function comeBack(): Promise<void> {
  await open('dashboardPage');
  await open('tagBindingPage');
}

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  selectTracker(0);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await comeBack();
});
afterEach(() => {
  vi.useRealTimers();
  return commands.repair(service);
});

const countChecks = async () => (await asked('LumbraBindingListStatus.aspx')).length;

/** Lets the time pass until the service was asked once more about the tag. */
async function passCheck(): Promise<void> {
  const count = await countChecks();
  await hurryUntil(async () => expect(await countChecks()).toBeGreaterThan(count));
}

async function choose(address: string): Promise<void> {
  const list = getPage().ui<List>('componentList')!;
  await hurryUntil(() => expect(list.getRow(2)).toBeDefined());
  list.setSelectedIndex(0, { trigger: true });
  const field = getPage().ui<TextInput>('addressInput')!;
  field.setText(address.slice(1));
  wait(1);
  expect(canPress('nextButton')).toBe(false);
  field.setText(address);
  await hurryUntil(() => expect(canPress('nextButton')).toBe(true));
  press('nextButton');
  // Another address would be lost now.
  expect(getPage().jq('chooser').prop('inert')).toBe(true);
  press('nextButton');
  await hurryUntil(() => expect(isVisible('ignition')).toBe(true));
  // The vehicle may be standing between two drives.
  await hurryUntil(() => {
    if (canPress('checkIgnitionButton')) press('checkIgnitionButton');
    expect(isVisible('binding')).toBe(true);
  });
}

test('a tag is bound step by step, and the next one begins anew', async () => {
  await choose('1aB2c3D4');
  expect(await asked('LumbraBindingListCreate.aspx')).toHaveLength(1);
  expect(getPage().jq('preStartCommentLabel').text()).toContain('five metres');
  press('startBindingButton');
  await passCheck();
  const { tags } = await commands.readWorld(service);
  await commands.changeWorld(service, { tags: tags.map((tag) => ({ ...tag, start: 0 })) });
  await passCheck();
  await hurryUntil(() => expect(getPage().jq('bindingStatusLabel').text()).toBe('The tag is bound.'));
  expect(canPress('startBindingButton')).toBe(false);

  await comeBack();
  await choose('22222222');
  expect(getPage().jq('bindingStatusLabel').text()).toBe('The tag is not bound yet.');
  expect(canPress('startBindingButton')).toBe(true);
});

test('who can not go on yet is led to what is missing, and finds no such mark the next time', async () => {
  const next = getPage().ui('nextButton')!.get$Dom()[0];
  const isMarked = () => getPage().findJQ('[aria-invalid=true]').length > 0;
  next.click();
  expect(document.activeElement!.id).toBe('addressInput');
  getPage().ui<TextInput>('addressInput')!.setText('1A2B3C4D');
  wait(1);
  await hurryUntil(() => expect(getPage().ui<List>('componentList')!.getRow(2)).toBeDefined());
  next.click();
  expect([document.activeElement!.role, isMarked()]).toEqual(['option', true]);
  await comeBack();
  expect(isMarked()).toBe(false);
});

test('a tag that nobody finds can be looked for again; nobody looks when its user has left', async () => {
  await choose('33333333');
  await commands.breakNext(service, 'LumbraDeviceBind.aspx', { status: 500 });
  press('startBindingButton');
  await hurryUntil(() => expect(document.querySelector('dialog')).not.toBeNull());
  expect(canPress('startBindingButton')).toBe(true);
  document.querySelector('dialog')!.close();
  wait(6);

  const before = await countChecks();
  press('startBindingButton');
  await hurryUntil(() => expect(getPage().jq('bindingStatusLabel').text()).toBe('The tag was not found.'));
  expect((await countChecks()) - before).toBe(40);
  press('startBindingButton');
  await hurryUntil(() => expect(getPage().jq('bindingStatusLabel').text()).toBe('The tag is not bound yet.'));
  await open('dashboardPage');
  const count = await countChecks();
  wait(60);
  await answered();
  expect(await countChecks()).toBe(count);
});

test('what comes late about one tag says nothing about the next', async () => {
  await choose('44444444');
  press('startBindingButton');
  await passCheck();
  const { tags } = await commands.readWorld(service);
  await commands.changeWorld(service, { tags: tags.map((tag) => ({ ...tag, start: 0 })) });
  await commands.breakNext(service, 'LumbraBindingListStatus.aspx', 'late');
  await passCheck();

  await comeBack();
  await choose('55555555');
  await commands.repair(service);
  await answered();
  const count = await countChecks();
  wait(30);
  await answered();
  expect(getPage().jq('bindingStatusLabel').text()).toBe('The tag is not bound yet.');
  expect(canPress('startBindingButton')).toBe(true);
  expect(await countChecks()).toBe(count);
});

test('nobody knows the ignition of a vehicle that was not asked yet', async () => {
  const device = app.getLumbraDevice();
  const answer = { body: '<root><ignition>true</ignition></root>' };
  await commands.breakNext(service, 'IgnitionCheck.aspx', answer);
  await device.checkIsIgnitionStarted();
  expect(device.getIsIgnitionStarted()).toBe(true);
  selectTracker(1);
  expect(device.getIsIgnitionStarted()).toBe(false);
});

test('what a tag can be fixed to is asked for again after a failure', async () => {
  vi.useRealTimers();
  container.setActivePageId('dashboardPage');
  await isOpen('dashboardPage');
  app.changeUser();
  await signIn('anna.berg');
  selectTracker(0);
  await commands.breakNext(service, 'LumbraComponents.aspx', { status: 500 });
  container.setActivePageId('tagBindingPage');
  await expect.element(screen.getByRole('alertdialog').first()).toBeVisible();
  const chooser = getPage().ui('chooser')!;
  await expect.poll(() => chooser.ui('notice')!.getVisible()).toBe(true);
  tapControl(chooser.ui('retryButton')!);
  await expect.poll(() => chooser.ui<List>('componentList')!.getRow(2)).toBeDefined();
  expect(chooser.ui('notice')!.getVisible()).toBe(false);
});
