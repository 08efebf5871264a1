import { expect, test } from 'vitest';
import { prepareFormula } from './prepareFormula';

const VARIABLES: Record<string, unknown> = { x: 12.345, text: '2', list: [1, null, 'c'], locale: 'hidden' };
const environment = { locale: 'en_US', debug: undefined };

const run = (formula: string): unknown =>
  prepareFormula(
    formula,
    Object.keys(VARIABLES),
    Object.keys(environment),
  )({ variables: new Map(Object.entries(VARIABLES)), environment });

test.each<[string, unknown]>([
  ['{x}', 12.345],
  ['{locale}', 'en_US'],
  ['{nosuchname} == null', true],
  ['{list}[0] + {list}[2]', '1c'],
  ['{list}[1] === null && {list}[7] === null && {text}[0] === null', true],
  ['1 + 2 * 3 % 4 - -1', 4],
  ['7 - 2 - 1', 4],
  ['1 + {text}', '12'],
  ["'3' * '4'", 12],
  ['" 5 " - "0x10"', Number.NaN],
  ['true + true', 2],
  ['null + 1', Number.NaN],
  ['(0.1 + 0.2) + ""', '0.30000000000000004'],
  ['1 / 0', Number.POSITIVE_INFINITY],
  ["'10' < '9' && !(10 < 9) && 10 >= '10'", true],
  ['null < 1 || null >= 1 || 0 / 0 == 0 / 0', false],
  ['2 == "2" && 2 !== "2" && true == 1 && null != 0 && "a" != "A"', true],
  ['0 ? "a" : "" ? "b" : "c"', 'c'],
  ['{x} || {list}[0]', 12.345],
  ['"round(" + \'it\\\'s\\ta "{{x}}"\'', 'round(it\'s\ta "{x}"'],
  ['round(-2.5)', -2],
  ['round(1.005, 2) + round(2.5, null) + round(2.5, -1)', 7],
  ['iround(123.456) + iround({x}) + iround(1.2345)', 136.53],
  ['ceil("1.2", 9) + floor(-0.5) + pow(2, 3) + abs(-1) + sin(0) + cos(0)', 11],
  ['round(kmToMile(100)) + kmToMile(0.621371192, "back")', 63],
  ['literToGallon(10) + 1', '2.201'],
  ['milesPerGallon(8) + celToFahr(100)', '35.31212'],
  ['ceil() + ""', 'NaN'],
])('%s', (expression, value) => {
  expect(run(`return ${expression};`)).toEqual(value);
});

test.each<[string, unknown]>([
  ['if ({x} > 10) return "a" else return "b"', 'a'],
  ['if (!{x}) {{ return 1; }} else if ({debug}) return; else {{ ; 5; return 2 }} return 3', 2],
  ['if (1) return; return 2', undefined],
  ['{x} > 10', undefined],
  ['', undefined],
])('"%s" runs in order until it returns', (formula, value) => {
  expect(run(formula)).toBe(value);
});

test.each([
  'return "open',
  'return (1',
  'return {x',
  'if (1) {{ return 1',
  'return 1 +',
  'return 1 2 3',
  'return x',
  'return rounded(1)',
  'return round',
  'return {x}.constructor',
  'return [].concat(1)',
  'a = 1',
  '}',
])('"%s" is refused', (formula) => {
  expect(() => run(formula)).toThrow(/not (expected|understood)/);
});

test('an element of the unset value ends the run', () => {
  expect(() => run('return {debug}[0]')).toThrow();
});
