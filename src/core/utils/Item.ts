import { Classes } from '#core/system/Classes';
import { ValueOfFunc } from './ValueOfFunc';

/** An object with a number of its own, which stands for it in comparisons and as a key. */
export class Item {
  static {
    Classes.createClass(Item, 'core.utils.Item');
  }

  private static s_nextUid = 0;

  readonly m_uid = Item.s_nextUid++;

  valueOf(): number {
    return ValueOfFunc.uid(this);
  }
}
