import $ from 'jquery';
import { expect, test } from 'vitest';
import './dataset';
import { format } from './format';
import './hvAttr';
import './hvNumericInput';

test.each([
  ['{a} and {b}', [{ a: 1, b: '{a}' }], '1 and {a}'],
  ['{1}-{0}', ['x', 'y'], 'y-x'],
  ['{{a}} {a.b} { a }', [{ a: 1 }], '{a} {a.b} { a }'],
  ['[{missing}]', [{}], '[]'],
])('format fills %s', (text, args, filled) => {
  expect(format(text, ...args)).toBe(filled);
});

test('data attributes are read as options and written', () => {
  const element = $('<i data-is-render="true" data-auto-hide="false" data-n="0" title="t">');
  expect(element.dataset()).toEqual({ isRender: 'true', autoHide: false, n: '0' });
  element
    .dataset({ n: 5 })
    .dataset('set', 'x')
    .removeDataset(['is-render'])
    .removeDataset({ 'auto-hide': 1 });
  expect([element.dataset(), element.dataset('n')]).toEqual([{ n: '5', set: 'x' }, '5']);
  expect(() => element.dataset(7 as never)).toThrow('dataset: invalid argument 7');
  expect($().dataset()).toEqual({});
  expect([element.hvAttr('title'), element.hvAttr('none'), element.hvAttr('title', 'number')]).toEqual([
    't',
    '',
    null,
  ]);
});

test('a numeric field keeps digits only, however they come', () => {
  const field = $('<input>').hvNumericInput().hvNumericInput();
  field.val("+49 (4.0)'%-5").trigger('input');
  expect(field.val()).toBe('49405');
  const input = field[0] as HTMLInputElement;
  input.value = '49x405';
  input.setSelectionRange(3, 3);
  field.trigger('input');
  expect([input.value, input.selectionStart]).toEqual(['49405', 2]);
});
