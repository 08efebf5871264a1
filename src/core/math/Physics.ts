import { Classes } from '#core/system/Classes';

export class Physics {
  static {
    Classes.createClass(Physics, 'core.math.Physics');
  }

  /** The acceleration of gravity in m/s². */
  static readonly GRAVITY_ACC = 9.81;
}
