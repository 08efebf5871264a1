import { afterEach, beforeEach, expect, test } from 'vitest';
import { Log } from '#core/debug/Log';
import { appDomain } from '#core/system/appDomain';
import { putApp } from '#core/user/putApp.fixture';
import type { LegendEntry } from './ILegend';
import { Legend } from './Legend';
import { LegendManager } from './LegendManager';

const READING = { raw_value: 0, text: '12,5', half: -12.5, on: false, word: 'TRUE', data: { name: 'Speed' } };
const DESCRIPTION = { name: 'Speed', units: 'km/h', list: '[1,2]' };

let manager: LegendManager;
let log: string[];
const listen = (message: unknown, level: number) => void log.push(`${Log.LEVEL_STR[level]}: ${message}`);

beforeEach(() => {
  putApp({ getLang: () => 'en', getLocale: () => 'en_US' });
  appDomain.images = { IconOn: { ui: { url: 'on.svg' } } };
  manager = new LegendManager();
  log = [];
  Log.addCBListener(listen);
});
afterEach(() => Log.removeCBListener(listen));

function add(id: string, data: LegendEntry): Legend {
  const legend = new Legend(id, data, manager);
  legend.setValuesContextAt(DESCRIPTION, 1);
  legend.setValuesContextAt(READING, 0);
  manager.getLegends().addItem(id, legend);
  return legend;
}

/** A legend that shows one variable as it is. */
const showing = (variable: object, type = 'string'): LegendEntry => ({
  variables: { var: { name: 'x', type, ...variable } },
  function: { type, f: 'return {x};' },
});

test.each<[string, string, unknown, string]>([
  ['{this.units}', 'string', 'km/h', 'string'],
  ['{this.data.name}', 'string', 'Speed', 'string'],
  ['{this.raw_value}', 'float', 0, 'float'],
  ['{this.text}', 'float', 12, 'float'],
  ['{this.half}', 'int', -12, 'int'],
  ['{this.on}', 'bool', false, 'bool'],
  ['{this.word}', 'bool', true, 'bool'],
  ['{this.list}', 'array', [1, 2], 'array'],
  [' 7 ', 'int', 7, 'int'],
])('%s as %s is %j', (value, type, result, kind) => {
  const shown = add('Speed', showing({ value }, type)).eval();
  expect(shown?.getValue()).toEqual(result);
  expect(shown?.getType()).toBe(kind);
});

test.each<[string, object, string?]>([
  ['a member that nobody has', { value: '{this.missing}' }],
  ['a member of every object', { value: '{this.constructor}' }],
  ['a number that is none', { value: '{this.units}', type: 'float' }],
  ['a yes or no that is a number', { value: '{this.half}', type: 'bool' }],
  ['a list that is none', { value: '3', type: 'array' }, 'Не явлеется массивом'],
  ['a picture that is not there', { value: 'IconOff', type: 'imageId' }, 'Ресурс не найден'],
  ['an unknown type', { value: 1, type: 'date' }, 'Не найден парсер'],
  ['another sensor that is not there', { value: '{Other}' }, 'Не найдена легенда'],
  ['itself', { value: '{Speed}' }, 'ссылается на саму себя'],
  ['a variable of its own that refers to itself', { value: '{Speed.x}' }, 'ссылается на саму себя'],
  ['too long a reference', { value: '{Speed.x.y}' }, 'Неверный формат'],
])('%s gives nothing, and the log says why; a default takes its place', (_, variable, reason = 'Ошибка') => {
  const legend = add('Speed', showing(variable));
  expect(legend.eval()).toBeUndefined();
  expect(log.join()).toContain(reason);
  const { type = 'string' } = variable as { type?: string };
  if (type === 'date') return;
  const instead = { float: '5', bool: 'true', array: '[]', imageId: 'IconOn' }[type] ?? 'none';
  log = [];
  const other = add('Speed', {
    ...showing({ ...variable, default: instead }),
    function: { type: 'int', f: 'return 1' },
  });
  expect(other.eval()?.getValue()).toBe(1);
  expect(log.join()).toContain('warn: Внимание!');
});

test('a default is also taken for a 0, which else is a value', () => {
  expect(
    add('Speed', showing({ value: '{this.raw_value}', default: '9' }, 'int'))
      .eval()
      ?.getValue(),
  ).toBe(9);
});

test('sensors share their results and variables, if the types agree', () => {
  add('Speed', showing({ value: '{this.half}' }, 'int'));
  expect(
    add('A', showing({ value: '{Speed}' }, 'int'))
      .eval()
      ?.getValue(),
  ).toBe(-12);
  expect(
    add('B', showing({ value: '{Speed.x}' }, 'int'))
      .eval()
      ?.getValue(),
  ).toBe(-12);
  expect(add('C', showing({ value: '{Speed}' }, 'float')).eval()).toBeUndefined();
  expect(log.join()).toContain('вычислено: int, ожидалось: float');
});

test('the result is read in its own type, knows the application, and has a default', () => {
  const read = (type: string, f: string, more = {}) =>
    add('Speed', { function: { type, f, ...more } })
      .eval()
      ?.getValue();
  expect(read('imageId', "return 'IconOn'")).toMatchObject({ ui: { url: 'on.svg' } });
  expect(read('string', 'return {locale} + {lang} + {ver} + {appName}')).toBe('en_USen2.8.6corvane');
  expect(read('float', 'return 0')).toBe(0);
  expect(read('stringId', "return 'no such text'")).toBe('');
  expect(read('float', '5', { default: '7' })).toBe(7);
  expect(log).toEqual([]);
  expect(read('float', '5')).toBeUndefined();
});

test('after an error the last result does not come back', () => {
  const legend = add('Speed', showing({ value: '{this.units}' }));
  expect(legend.eval()?.getValue()).toBe('km/h');
  legend.setValuesContextAt({}, 1);
  expect(legend.eval()).toBeUndefined();
  expect(legend.getReturnVariable().getValue()).not.toBe('km/h');
});

test.each<[string, LegendEntry, boolean, number]>([
  ['nothing to show', { visible: 'TRUE', command: 'Lock' }, false, 0],
  ['variables without a formula', { variables: { var: [{ name: 'x', value: 1 }] } }, false, 1],
  ['a formula without a type', { ...showing({ value: 1 }), function: { f: 'return 1' } }, false, 1],
  ['two broken variables', { variables: { var: [{ value: 1 }, { name: 'x', value: ' ' }] } }, false, 2],
  ['a formula that can not be read', { function: { type: 'int', f: 'alert(1)' } }, false, 1],
  ['a formula alone', { function: { type: 'int', f: 'return 1' } }, true, 0],
])('%s', (_, data, canEval, faults) => {
  const legend = add('Speed', data);
  expect([legend.getCanEval(), log.length]).toEqual([canEval, faults]);
  expect(legend.getCustomProperties('command')).toBe(data.command);
  expect(legend.getCustomProperties('variables')).toBeUndefined();
  expect([legend.getVisible(), legend.getEditable()]).toEqual([Boolean(data.visible), false]);
});
