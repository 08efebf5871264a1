import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';

/** Groups the controls written inside it, to be shown and hidden together. */
export class Container extends BaseUIControl {
  static {
    Classes.createClass(Container, 'core.ui.common.Container');
  }
}

export type IContainer = Container;
