import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { alert, confirm, turnAway } from './dialogs';

const dialog = () => document.querySelector('dialog');
const press = (label: string) =>
  [...(dialog()?.querySelectorAll('button') ?? [])].find((button) => button.textContent === label)?.click();

afterEach(() => vi.waitFor(() => expect(dialog()).toBeNull()));

test('questions wait for each other, show plain text and answer with the place of the button', async () => {
  const answers = vi.fn();
  confirm('<b>Block</b> it?', 'Attention', ['Yes', 'No'], answers);
  alert('Done', 'Ready', 'OK', () => answers('closed'));
  expect(document.querySelectorAll('dialog')).toHaveLength(1);
  expect(dialog()?.textContent).toBe('Attention<b>Block</b> it?YesNo');
  expect(document.activeElement?.textContent).toBe('Yes');
  press('No');
  await vi.waitFor(() => expect(dialog()?.textContent).toBe('ReadyDoneOK'));
  press('OK');
  await vi.waitFor(() => expect(answers.mock.calls).toEqual([[2], ['closed']]));
});

test('turning away answers 0, and a question without a title is named by its text', async () => {
  const answers = vi.fn();
  confirm('Sure?', '', ['Yes', 'No'], answers);
  await expect.element(dialog()).toHaveAccessibleName('Sure?');
  dialog()?.requestClose();
  await vi.waitFor(() => expect(answers).toHaveBeenCalledWith(0));
});

test.each(['{Enter>9/}', '{ >9/}'])('the key %s that opened a question does not answer it', async (keys) => {
  const answers = vi.fn();
  const opener = document.createElement('button');
  const ask = () => confirm('Send help?', '', ['Yes', 'No'], answers);
  opener.onkeydown = ({ repeat }) => void (repeat || setTimeout(ask));
  document.body.append(opener);
  opener.focus();
  await userEvent.keyboard(keys);
  opener.remove();
  expect(answers).not.toHaveBeenCalled();
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(answers).toHaveBeenCalledWith(1));
});

test('nor does the second half of a double tap', async () => {
  const answers = vi.fn();
  confirm('Sign out?', '', ['Yes', 'No'], answers);
  dialog()
    ?.querySelector('button')
    ?.dispatchEvent(new MouseEvent('click', { detail: 2 }));
  expect(dialog()?.open).toBe(true);
  press('No');
  await vi.waitFor(() => expect(answers).toHaveBeenCalledWith(2));
});

test('nor does it answer the next question, whose button reads the same and stands in the same place', async () => {
  const answers = vi.fn();
  for (const question of ['Sign out?', 'Delete it?']) confirm(question, '', ['Yes', 'No'], answers);
  await userEvent.dblClick(dialog()!.querySelector('button')!, { delay: 80 });
  await expect.poll(() => dialog()?.textContent).toContain('Delete it?');
  press('No');
  await vi.waitFor(() => expect(answers.mock.calls).toEqual([[1], [2]]));
});

test('nobody turns away from a message before he can have read it, also not who is writing', async () => {
  const { style } = document.documentElement;
  const onClosed = vi.fn();
  style.setProperty('--unread', '100s');
  alert('Not saved', '', 'OK', onClosed);
  turnAway();
  await userEvent.keyboard(' {Enter}{Escape}');
  expect(dialog()?.open).toBe(true);
  style.setProperty('--unread', '0s');
  turnAway();
  await vi.waitFor(() => expect(onClosed).toHaveBeenCalledOnce());
});
