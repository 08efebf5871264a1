import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import type { BaseSelectable } from '#core/ui/common/BaseSelectable';
import type { Checkbox } from './Checkbox';
import './Checkbox';
import '#core/ui/common/RadioButton';
import { build, tapControl } from '#core/ui/common/page.fixture';

beforeEach(() => {
  vi.useFakeTimers();
  const mark = (role: string) => `<div role="${role}" aria-checked="false"></div>`;
  appDomain.skins = { checkbox: mark('checkbox'), radioButton: mark('radio') };
});

afterEach(() => {
  vi.runAllTimers();
  vi.useRealTimers();
});

const told = (control: BaseSelectable) => control.get$Dom().attr('aria-checked');

test('a box is ticked by taps, by a push to its side, or in part by the application', () => {
  const [box] = build<Checkbox>('<input type="checkbox">');
  const seen: boolean[] = [];
  box.on('vclick', () => seen.push(box.getSelected()));
  tapControl(box);
  box.trigger('swiperight');
  expect([seen, told(box)]).toEqual([[true], 'true']);
  box.trigger('swipeleft').trigger('swipeleft');
  expect(told(box)).toBe('false');
  box.setSelected(true);
  box.setPartial(true);
  expect([box.getSelected(), told(box)]).toEqual([false, 'mixed']);
  box.setSelected(true);
  expect([box.getPartial(), told(box)]).toEqual([false, 'true']);
  box.setDisabled(true);
  tapControl(box);
  box.trigger('swipeleft');
  expect(told(box)).toBe('true');
});

test.each([
  { type: 'checkbox', attributes: '', after: [false, false] },
  { type: 'checkbox', attributes: 'data-unselectable="true"', after: [false, true] },
  { type: 'radio', attributes: '', after: [false, true] },
  { type: 'radio', attributes: 'data-unselectable="false"', after: [false, false] },
])('in a group one $type $attributes is set, and the next tap on it gives $after', (one) => {
  const input = `<input type="${one.type}" data-group-id="g" ${one.attributes}>`;
  const marks = build<BaseSelectable>(input + input);
  const tapLast = () => {
    tapControl(marks[1]);
    vi.runAllTimers();
    return marks.map((mark) => mark.getSelected());
  };
  marks[0].setSelected(true);
  expect(tapLast()).toEqual([false, true]);
  expect(tapLast()).toEqual(one.after);
});

test('a switch is named by the label in its row, and a tap there is one on the switch', () => {
  const [box] = build<Checkbox>(
    '<div class="halvern-ListRow"><label>Siren</label><input type="checkbox"></div>',
  );
  const $label = box.get$Dom().prev();
  expect(box.get$Dom()[0].ariaLabelledByElements).toEqual($label.get());
  $label[0].click();
  expect(box.getSelected()).toBe(true);
});
