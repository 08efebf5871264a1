import { expect, test } from 'vitest';
import { MetaFuncs } from './MetaFuncs';

test.each([
  ['return iround(pow({x}, 2));', 'return MetaF.iround(MetaF.pow({x}, 2));'],
  ['return {x} + 1;', 'return {x} + 1;'],
  ['MetaF.abs(x) + background', 'MetaF.MetaF.abs(x) + backgMetaF.round'],
])('the calls in "%s" name their table', (body, parsed) => {
  expect(MetaFuncs.parse(body)).toBe(parsed);
});
