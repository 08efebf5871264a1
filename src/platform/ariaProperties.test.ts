import { afterEach, beforeEach, expect, test } from 'vitest';

const LATER = ['ariaLabelledByElements', 'ariaDescribedByElements', 'ariaInvalid'];
const known = LATER.map((name) => Object.getOwnPropertyDescriptor(Element.prototype, name)!);

beforeEach(() => {
  for (const name of LATER) Reflect.deleteProperty(Element.prototype, name);
});
afterEach(() => {
  for (const [index, name] of LATER.entries()) Object.defineProperty(Element.prototype, name, known[index]);
});

test('a browser that can not name an element by another has the text of that one, also when it changes', async () => {
  await import('./ariaProperties');
  const [label, hint, field] = ['label', 'p', 'input'].map((tag) => document.createElement(tag));
  label.textContent = ' Login: ';
  hint.textContent = 'Eight letters';
  field.ariaLabelledByElements = [label];
  field.ariaDescribedByElements = [hint];
  field.ariaInvalid = 'true';
  const read = () => ['label', 'description', 'invalid'].map((name) => field.getAttribute(`aria-${name}`));
  expect(read()).toEqual(['Login:', 'Eight letters', 'true']);
  expect(field.ariaLabelledByElements).toEqual([label]);
  label.textContent = 'Anmeldename:';
  await Promise.resolve();
  expect(read()[0]).toBe('Anmeldename:');
});
