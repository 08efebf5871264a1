import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';
import './Label';
import type { Label } from './Label';
import './more/TextArea';
import type { TextArea } from './more/TextArea';
import { build } from './page.fixture';
import type { TextInput } from './TextInput';
import './TextInput';

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = {};
});

afterEach(() => void vi.useRealTimers());

const type = (field: TextInput, text: string) => {
  const input = field.getInput();
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
  vi.advanceTimersByTime(1);
};

test('a field is judged after each change while something judges it, and tells of each new verdict', () => {
  const [field] = build<TextInput>('<input type="text">');
  const verdicts: boolean[] = [];
  field.on(ValidatorEvent.VALIDATE, (_event, { isValid }: ValidatorEvent) => verdicts.push(isValid));
  field.setValidator({ validate: (text) => String(text).length > 1 });
  type(field, 'a');
  type(field, 'ab');
  type(field, 'abc');
  field.setText(0);
  expect([field.getText(), field.getError(), verdicts]).toEqual(['', true, [false, true, false]]);
  field.setIsEmptyValueValid(true);
  expect(field.validate()).toBe(true);
  field.setValidator(undefined);
  type(field, 'a');
  expect(field.getIsValid()).toBe(true);
});

test('an empty field shows no mistake before its user has made one', () => {
  const [field] = build<TextInput>('<input type="text">');
  const showsMistake = () => field.getInput().ariaInvalid === 'true';
  field.setValidator({ validate: (text) => String(text).length > 1 });
  expect([field.getIsValid(), showsMistake()]).toEqual([false, false]);
  type(field, 'a');
  expect(showsMistake()).toBe(true);
  type(field, '');
  expect(showsMistake()).toBe(true);
  field.setText('');
  expect(showsMistake()).toBe(false);
});

test('a field of digits keeps nothing else, and a disabled one can not be written in', () => {
  const [field] = build<TextInput>('<input type="text" data-numeric="true" data-placeholder-text="PIN">');
  type(field, '1a2');
  expect([field.getText(), field.getPlaceholderText()]).toEqual(['12', 'PIN']);
  field.setDisabled(true);
  field.focus();
  expect(document.activeElement).not.toBe(field.getInput());
  field.setDisabled(false);
  field.focus();
  expect(document.activeElement).toBe(field.getInput());
});

test('after a change of language texts by key are new, and what a user wrote stays', () => {
  appDomain.strings = { GO: 'Go', PRODUCT_URL: '<i>x</i>' };
  const [area, ...labels] = build<TextArea | Label>(
    '<textarea data-placeholder-text-id="GO"></textarea><i data-class="Label" data-text-id="GO"></i>' +
      '<i data-class="Label" data-text-id="PRODUCT_URL"></i><i data-class="Label" data-text="<i>"></i>',
  );
  area.setText('my own');
  const shown = () => labels.map((label) => label.get$Dom().text());
  expect(shown()).toEqual(['Go', 'x', '<i>']);
  appDomain.strings = { GO: 'Los' };
  for (const control of [area, ...labels]) control.updateControl();
  expect(shown()).toEqual(['Los', '', '<i>']);
  expect([area.getText(), (area as TextArea).getPlaceholderText()]).toEqual(['my own', 'Los']);
});

test('a field is named by its label and told with its rule, and a tap on the label leads into it', () => {
  const parts = '<label>Name</label><input type="text" id="name"><p class="halvern-Field-Hint">Rule</p>';
  const field = `<div class="halvern-Field">${parts}</div>`;
  const [, second] = build<TextInput>(field + field);
  const [input, label] = [second.getInput(), second.get$Dom().prev()];
  expect(input.ariaLabelledByElements).toEqual(label.get());
  expect(input.ariaDescribedByElements).toEqual(second.get$Dom().next().get());
  label.trigger('vclick');
  expect(document.activeElement).toBe(input);
});

test('a tap on what a field names, such as its unit, leads into the field', () => {
  const [, field] = build(
    '<b data-class="Label" id="unit">km</b><input type="text" data-focus-sources="unit">',
  );
  field.getParentPage()!.findUI('[id=unit]')[0].trigger('vclick');
  expect(document.activeElement).toBe(field.get$Dom()[0]);
});
