import { Classes } from '#core/system/Classes';
import { BaseUIControl } from './BaseUIControl';
import type { IContainer } from './IContainer';

/** Groups the controls written inside it, to be shown and hidden together. */
export class Container extends BaseUIControl implements IContainer {
  static {
    Classes.createClass(Container, 'core.ui.common.Container');
  }
}
