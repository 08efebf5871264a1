import { Deferred, type Outcome } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { OwnedManager } from './OwnedManager';

/** A manager that others wait for: until it knows whom it works with, and until its records are there. */
export class AwaitedManager extends OwnedManager {
  static {
    Classes.createClass(AwaitedManager, 'core.user.AwaitedManager');
  }

  protected readonly m_dfdCreated = new Deferred<[]>();
  protected m_dfdLoaded = new Deferred<[]>();

  checkCreated(): Outcome<[]> {
    return this.m_dfdCreated.promise();
  }

  checkLoaded(): Outcome<[]> {
    return this.m_dfdLoaded.promise();
  }
}
