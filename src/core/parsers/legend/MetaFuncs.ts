import { Classes } from '#core/system/Classes';
import { MetaF } from './MetaF';

/** Finds the calls of functions in the text of a formula. */
export class MetaFuncs {
  static {
    Classes.createClass(MetaFuncs, 'core.parsers.legend.MetaFuncs');
  }

  /** Writes the table's name before each function's, also where the letters are part of a longer word. */
  static parse(body: string): string {
    return body.replace(new RegExp(Object.keys(MetaF).join('|'), 'g'), 'MetaF.$&');
  }
}
