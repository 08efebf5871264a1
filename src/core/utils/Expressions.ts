import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';

const TERM = /\s*(?:static:Strings\.get\('([^']*)'\)|'([^']*)')\s*/;
const TERMS = new RegExp(TERM, 'g');
const EXPRESSION = new RegExp(`^${TERM.source}(?:\\+${TERM.source})*$`);

/** Reads the text expressions of the templates: looked-up and literal texts joined by "+", and nothing else. */
export class Expressions {
  static {
    Classes.createClass(Expressions, 'core.utils.Expressions');
  }

  static eval(expression: string): string {
    if (!EXPRESSION.test(expression)) throw new Error(`Not a text expression: ${expression}`);
    const terms = Array.from(expression.matchAll(TERMS), ([, id, text]) => text ?? Strings.get(id));
    return terms.join('');
  }
}
