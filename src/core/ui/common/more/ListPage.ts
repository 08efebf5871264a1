import type { Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';

interface Loaded extends BaseUIControl {
  load(): unknown;
}

/** A screen about one list, which is loaded at each visit. */
export class ListPage<C extends Loaded = Loaded> extends Page<C> {
  static {
    Classes.createClass(ListPage, 'core.ui.common.ListPage');
  }

  override doActivate(move: PageMove): Outcome {
    this.getControl().load();
    return super.doActivate(move);
  }
}
