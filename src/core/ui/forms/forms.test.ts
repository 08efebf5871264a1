import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import type { List } from '#core/ui/common/List';
import '#core/ui/common/List';
import { build, tapControl } from '#core/ui/common/page.fixture';
import '#core/ui/common/Button';
import '#core/ui/common/ListRow';
import type { MonthPicker } from './MonthPicker';
import type { SignControl } from './SignControl';
import './index';

appDomain.strings = {
  MONTHS: ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'],
};

const rest = () => void vi.runAllTimers();

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 31) });
});

afterEach(() => {
  rest();
  vi.useRealTimers();
});

test('a month is picked from this one backwards, or from January on', () => {
  const [picker] = build<MonthPicker>('<div data-class="MonthPicker" data-month-index="4"></div>');
  const heard: number[] = [];
  picker!.on('MONTH_CHANGED', (_, month: number) => heard.push(month));
  const list = picker!.ui<List>('monthList')!;
  const see = () => [list.findJQ('[id=month]').text(), list.findJQ('[aria-selected=true]').text()];
  rest();
  expect(see()).toEqual(['MarFebJanDecNovOctSepAugJulJunMayApr', 'May']);
  tapControl(list.getRow(3)!);
  rest();
  expect([see()[1], picker!.getMonthIndex(), heard]).toEqual(['Dec', 11, [11]]);

  picker!.setStartWithCurrentMonth(false);
  picker!.setMonthIndex(0);
  rest();
  expect(see()).toEqual(['JanFebMarAprMayJunJulAugSepOctNovDec', 'Jan']);
  picker!.setMonthIndex(-1, { trigger: true });
  expect([see()[1], heard]).toEqual(['', [11, -1]]);
});

const makePad = () => {
  const [pad] = build<SignControl>('<div data-class="SignControl"></div>');
  const canvas = pad!.jq('signCanvas')[0] as HTMLCanvasElement;
  const { left, top } = canvas.getBoundingClientRect();
  const point = (type: string, x = 0, y = 0, pointerId = 1) =>
    canvas.dispatchEvent(
      new PointerEvent(type, { clientX: left + x, clientY: top + y, pointerId, bubbles: true }),
    );
  const draw = (...points: [x: number, y: number][]) => {
    point('pointerdown');
    for (const [x, y] of points) point('pointermove', x, y);
    point('pointerup');
  };
  const isInked = () => canvas.getContext('2d')!.getImageData(0, 0, 90, 90).data.some(Boolean);
  const read = () => pad!.getVectorsData().map((stroke) => stroke.map(({ x, y }) => [x, y]));
  return { pad: pad!, point, draw, isInked, read };
};

test('a signature is a line at least, in as many strokes as it takes', () => {
  const { pad, draw, read } = makePad();
  const heard: boolean[] = [];
  pad.on('VALIDATE', (_, { isValid }) => heard.push(isValid));
  expect([read(), pad.getIsValid()]).toEqual([[[]], false]);
  draw();
  draw([5, 5]);
  expect([read(), pad.getIsValid()]).toEqual([[[[5, 5]]], false]);
  draw([10, 10], [20, 20]);
  expect([read().length, pad.getIsValid()]).toEqual([2, true]);
  tapControl(pad.ui('clearButton')!);
  rest();
  expect([read(), heard]).toEqual([[[]], [true, false]]);
});

test('two fingers draw nothing, and a mouse that leaves the surface ends its stroke', () => {
  const { point, read } = makePad();
  point('pointerdown', 0, 0, 1);
  point('pointerdown', 0, 0, 2);
  point('pointermove', 10, 10, 1);
  point('pointerup', 0, 0, 2);
  point('pointermove', 10, 10, 1);
  point('pointerleave');
  point('pointermove', 30, 30, 1);
  point('pointerup');
  point('pointermove', 40, 40, 1);
  expect(read()).toEqual([[[10, 10]], [[30, 30]]]);
});

test('the strokes are still to be seen when the phone was turned', async () => {
  const { pad, draw, isInked } = makePad();
  draw([10, 10], [40, 40]);
  const canvas = pad.jq('signCanvas');
  await vi.waitFor(() => expect(isInked()).toBe(true));
  canvas.parent().css('height', 100);
  await vi.waitFor(() => expect(canvas.prop('height')).toBe(100));
  expect(isInked()).toBe(true);
});
