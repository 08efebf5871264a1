import { expect, test } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import { Expressions } from './Expressions';

test('text expressions look texts up and join them; anything else is refused', () => {
  appDomain.strings = { LOGIN: 'Login' };
  expect(Expressions.eval("static:Strings.get('LOGIN')")).toBe('Login');
  expect(Expressions.eval(" static:Strings.get('LOGIN') + ' + ' +':' ")).toBe('Login + :');
  for (const wrong of ['', "alert('x')", "static:Strings.get('A').length", "'a' 'b'", "'a' +", "'a'; 'b'"]) {
    expect(() => Expressions.eval(wrong)).toThrow(`Not a text expression: ${wrong}`);
  }
});
