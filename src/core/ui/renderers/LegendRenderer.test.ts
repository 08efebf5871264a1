import $ from 'jquery';
import { beforeEach, expect, test } from 'vitest';
import type { LegendEntry } from '#core/parsers/legend/ILegend';
import { Legend } from '#core/parsers/legend/Legend';
import { LegendManager } from '#core/parsers/legend/LegendManager';
import { appDomain } from '#core/system/appDomain';
import { putApp } from '#core/user/putApp.fixture';
import type { IMeasurementManager } from '#core/utils/measurement/IMeasurementManager';
import { LegendRenderer } from './LegendRenderer';

let system: string;

beforeEach(() => {
  system = 'SI';
  const getSelected = () => ({ getId: () => system });
  putApp({ getMeasurementManager: () => ({ getSelected }) as unknown as IMeasurementManager });
  appDomain.strings = { KM: 'km', MILES: 'mi' };
  appDomain.images = { IconOn: { ui: { w: 15 }, ui2: { w: 20 } }, IconOff: { ui2: { w: 20 } } };
});

const make = (id: string, result?: LegendEntry['function']) =>
  new Legend(id, { function: result }, new LegendManager());

function render(...args: Parameters<typeof LegendRenderer.render> extends [unknown, ...infer R] ? R : never) {
  const $element = $('<b>as before</b>');
  LegendRenderer.render($element, ...args);
  return $element[0];
}

test.each([
  ['a word', 'string', 'return "On"', 'On'],
  ['a number', 'float', 'return 1.5', '1.5'],
  ['a computed way', 'string', 'return 0.1 * 6293 + " km"', '629.3 km'],
  ['no', 'bool', 'return false', 'false'],
  [
    'markup without its scripts',
    'string',
    'return "<b id=a onclick=b()>4</b><script>c()</script>"',
    '<b>4</b>',
  ],
  ['nothing of a list', 'array', 'return "[1]"', 'as before'],
  ['nothing without a result', 'string', '1', 'as before'],
])('a legend shows %s', (_, type, f, shown) => {
  expect(render(make('Speed', { type, f }), '7').innerHTML).toBe(shown);
});

test('without a formula the raw value is shown, if there is one', () => {
  expect(render(make('Speed'), 0).textContent).toBe('0');
  expect(render(undefined, '<i>7</i>').innerHTML).toBe('<i>7</i>');
  expect(render(make('Speed')).textContent).toBe('as before');
});

test('of a service and its interval the first is shown', () => {
  const pair = { type: 'string', f: 'return "1000,500"' };
  expect(render(make('ServiceMaintenance', pair)).textContent).toBe('1000');
  expect(render(make('ServiceMaintenanceTime', pair)).textContent).toBe('1000');
});

test('the way to the next service is told in the units of the user', () => {
  expect(render(make('NextMaintenance'), '2500').textContent).toBe('2.5 km');
  system = 'US';
  expect(render(make('NextMaintenance'), '2500').textContent).toBe('1 mi');
});

test('a picture is shown in the wanted kind, if it has that', () => {
  const legend = (id: string) => make('Ignition', { type: 'imageId', f: `return "${id}"` });
  expect(render(legend('IconOn')).style.width).toBe('15px');
  expect(render(legend('IconOn'), '1', { imageDesc: { descId: 'ui2' } }).style.width).toBe('20px');
  expect(render(legend('IconOff')).hasAttribute('style')).toBe(false);
});
