import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import type { Outcome } from '#core/base/Deferred';
import type { Observable } from '#core/base/Observable';
import type { IPageContainer } from './IPageContainer';

/** What controls and managers ask of the manager of all screens. It tells of each new layout by "DO_RESIZE". */
export interface IUIManager extends Observable {
  getPinEnabled(): boolean;
  /** Arms the PIN lock, now or in so many milliseconds; not while the user has switched it off for good. */
  enablePin(delay?: number): void;
  /** Lets the user leave for the camera and the like without a PIN; the lock returns after the delay. */
  disablePin(delay?: number): void;
  enablePinPermanently(): void;
  disablePinPermanently(): void;
  /** Puts the PIN page in front, where the lock applies. */
  showPin(): void;
  /** Leaves the PIN page after a moment, unless it waits for a PIN. */
  hidePinPage(waitTime?: number): void;
  /** Shows a message; resolved when the user has closed it. */
  alert(message: string, title?: string): Outcome<[], []>;
  /** Tells of a failed request, but not of every one in a row. Can be handed out as its failure handler. */
  alertHttpError(
    response?: unknown,
    kind?: string | number,
    code?: string | number,
    message?: string,
    reply?: unknown,
    defaultText?: string,
  ): void;
  /**
   * Asks a question; resolved when the user accepts, rejected when he does not. The accepting button comes
   * first. With more than two buttons it is resolved with the place of the pressed one, from 1 on, or 0.
   */
  confirm(message: string, title?: string, buttons?: readonly string[]): Outcome<[index?: number], []>;
  /** Asks the user, then signs him out. */
  changeUser(options?: UserChangeOptions): void;
  /** Signs the same user in again. Rejected when he has read that there is no connection. */
  reEnterUser(): Outcome<[], []>;
  exitApp(): void;
  checkCreated(): Outcome<[IUIManager], []>;
  /** Resolved when the pages behind the entrance can be opened too; whoever leaves that waits for them. */
  loadPages(): Outcome<[], []>;
  /** Whatever the last user typed, read or chose on the pages behind the entrance goes with them. */
  renewPages(): void;
  findPageContainer($element?: JQuery): IPageContainer | undefined;
  setParams(params: object): void;
  /** Lets every control read its texts again. */
  updateControls(): void;
}
