import { Classes } from '#core/system/Classes';

/** What an object may give as its own value. */
export class ValueOfFunc {
  static {
    Classes.createClass(ValueOfFunc, 'core.utils.ValueOfFunc');
  }

  static uid(object: { readonly m_uid: number }): number {
    return object.m_uid;
  }
}
