import { expect, test, vi } from 'vitest';
import { build } from '#core/ui/common/page.fixture';
import type { MaskedTextInput } from './MaskedTextInput';
import './MaskedTextInput';

const PHONE = '+49 (###) ##-##';

const make = (attributes = '') =>
  build<MaskedTextInput>(`<input type="maskedText" data-mask="${PHONE}" ${attributes}>`)[0]!;

/** Changes the text as a browser does, with the caret behind what was typed. */
const edit = (field: MaskedTextInput, from: number, to: number, typed: string, details?: InputEventInit) => {
  const input = field.getInput();
  input.setRangeText(typed, from, to, 'end');
  input.dispatchEvent(new InputEvent('input', { bubbles: true, ...details }));
  return `${input.value.slice(0, input.selectionStart!)}|${input.value.slice(input.selectionStart!)}`;
};

test('what is typed, pasted or deleted keeps to the pattern', () => {
  const field = make();
  expect([field.getMaskedText(), field.getText(), field.getInput().type]).toEqual([
    '+49 (___) __-__',
    '',
    'tel',
  ]);
  // Into the open places, wherever the finger has put the caret
  expect(edit(field, 0, 0, '4')).toBe('+49 (4|__) __-__');
  expect(edit(field, 13, 13, 'x')).toBe('+49 (4|__) __-__');
  expect(edit(field, 6, 6, '0123')).toBe('+49 (401) 23-|__');
  expect(edit(field, 5, 6, '')).toBe('+49 (|012) 3_-__');
  expect(edit(field, 8, 9, '')).toBe('+49 (01|3) __-__');
  expect(edit(field, 0, 15, '+49 170 12 34')).toBe('+49 (170) 12-34|');
  expect(edit(field, 0, 15, '491701234')).toBe('+49 (170) 12-34|');
  expect([edit(field, 15, 15, '5'), field.getText()]).toEqual(['+49 (170) 12-34|', '1701234']);
});

test('a fixed character is deleted towards the side of the key, and an undo takes nothing away', () => {
  const field = make();
  field.setText('1701234');
  expect(edit(field, 8, 9, '', { inputType: 'deleteContentForward' })).toBe('+49 (170) |23-4_');
  expect(edit(field, 10, 10, '1', { inputType: 'historyUndo' })).toBe('+49 (170) 23-4_|');
});

test('what a keyboard composes is taken when it is complete', async () => {
  const field = make();
  const input = field.getInput();
  edit(field, 5, 5, '17', { isComposing: true });
  expect([edit(field, 5, 7, '1701234', { isComposing: true }), field.getText()]).toEqual([
    '+49 (1701234|___) __-__',
    '',
  ]);
  input.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }));
  expect([input.value, field.getText()]).toEqual(['+49 (170) 12-34', '1701234']);
  await vi.waitFor(() => expect(field.getIsValid()).toBe(true));
});

test('it is valid when the pattern is full, or empty where it may be', async () => {
  const field = make('data-is-empty-value-valid="true"');
  const heard: boolean[] = [];
  field.on('VALIDATE', (_, { isValid }) => heard.push(isValid));
  field.setText('170123');
  edit(field, 14, 14, '4');
  await vi.waitFor(() => expect(heard).toEqual([false, true]));
  field.setMask('## ##');
  expect([field.getMaskedText(), field.getText(), field.getIsValid()]).toEqual(['17 01', '1701', true]);
  field.setText('');
  expect(field.getIsValid()).toBe(true);
  field.setMask(undefined);
  field.setText('as it is');
  expect([field.getText(), field.getIsValid()]).toEqual(['as it is', true]);
});
