import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import type { Button } from './Button';
import './Button';
import { build, tapControl } from './page.fixture';

const rest = () => void vi.runAllTimers();

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = { button: '<div role="button" tabindex="0"><span id="text"></span></div>' };
});

afterEach(() => {
  rest();
  vi.useRealTimers();
});

test('a button takes its text from a key or as it stands, and never as markup', () => {
  appDomain.strings = { OK: 'All right', USER_PASSWORD_REQ: 'one<br>two' };
  const [byKey, literal, marked] = build<Button>(
    '<button data-text-id="OK"></button><input type="button" data-text="7"><button data-text-id="USER_PASSWORD_REQ"></button>',
  );
  expect([byKey, literal, marked].map((button) => button.get$Dom().text())).toEqual([
    'All right',
    '7',
    'onetwo',
  ]);
  literal.setText('<b>x</b>');
  expect(literal.get$Dom().text()).toBe('<b>x</b>');
  appDomain.strings = { OK: 'Gut' };
  for (const button of [byKey, literal]) button.updateControl();
  expect([byKey.getText(), literal.getText()]).toEqual(['Gut', '<b>x</b>']);
});

test.each([
  { set: 'default', attributes: '', click: 200, after: false },
  { set: 'conditional', attributes: '', click: 0, after: false },
  { set: 'default', attributes: 'data-toggle="true"', click: 200, after: true },
  { set: 'pinNumber', attributes: '', click: 0, after: false },
  { set: 'greyButton', attributes: 'data-toggle="true"', click: 100, after: true },
])('set $set $attributes: pressed under the finger, then $after; clicks after $click ms', (one) => {
  const [button] = build<Button>(`<button data-set="${one.set}" ${one.attributes}></button>`);
  const clicks: boolean[] = [];
  button.on('vclick', () => clicks.push(button.getPressed()));
  button.trigger('vmousedown');
  expect(button.getPressed()).toBe(true);
  button.trigger('vmouseup').trigger('vclick');
  vi.advanceTimersByTime(Math.max(one.click - 1, 0));
  expect(clicks).toHaveLength(one.click ? 0 : 1);
  vi.advanceTimersByTime(1);
  expect(clicks).toEqual([one.after]);
  rest();
  tapControl(button);
  rest();
  expect(clicks).toEqual([one.after, false]);
});

test.each(['vmouseout', 'vmousecancel', 'elsewhere'])(
  'a tap that ends by %s leaves a toggle as it was',
  (end) => {
    const [button, other] = build<Button>('<button data-toggle="true"></button><button></button>');
    const press = (pressed: boolean) => {
      button.setPressed(pressed);
      button.trigger('vmousedown');
      expect(button.getPressed()).toBe(true);
      if (end === 'elsewhere') other.trigger('vmouseup');
      else button.trigger(end);
      expect(button.getPressed()).toBe(pressed);
    };
    press(false);
    press(true);
    rest();
    tapControl(button);
    rest();
    expect(button.getPressed()).toBe(false);
  },
);

test('one toggle of a group is pressed at a time, and only another one releases it', () => {
  const toggle = 'data-toggle="true" data-unpressable="false" data-group-id="g"';
  const [one, two, plain] = build<Button>(
    `<button ${toggle}></button><button ${toggle}></button><button data-group-id="g"></button>`,
  );
  const clicked = vi.fn();
  one.on('vclick', clicked);
  const state = () => [one, two, plain].map((button) => button.getPressed());
  plain.setPressed(true);
  tapControl(one);
  rest();
  tapControl(one);
  rest();
  expect([state(), clicked.mock.calls.length]).toEqual([[true, false, true], 1]);
  two.trigger('vmousedown');
  expect(one.getPressed()).toBe(true);
  two.trigger('vmouseup').trigger('vclick');
  expect(state()).toEqual([false, true, true]);
});

test('a press that is cut short by disabling or by the rest after a click does not stick', () => {
  const [button] = build<Button>('<button data-set="conditional"></button>');
  button.trigger('vmousedown');
  button.setDisabled(true);
  button.trigger('vmouseup');
  expect(button.getPressed()).toBe(false);
  button.setDisabled(false);
  tapControl(button);
  button.trigger('vmousedown');
  vi.advanceTimersByTime(200);
  button.trigger('vmouseup').trigger('vclick');
  expect(button.getPressed()).toBe(false);
});

test('a screen reader hears that a toggle is pressed and that a button is disabled', () => {
  const [button] = build<Button>('<button></button>');
  const told = () => ['aria-pressed', 'aria-disabled'].map((name) => button.get$Dom().attr(name));
  button.setPressed(true);
  expect(told()).toEqual([undefined, undefined]);
  button.setToggle(true);
  button.setDisabled(true);
  expect(told()).toEqual(['true', 'true']);
  button.setPressed(false);
  button.setDisabled(false);
  expect(told()).toEqual(['false', undefined]);
});
