import type { Outcome } from '#core/base/Deferred';
import type { IPageContainer } from './IPageContainer';

/** What controls ask of the manager of all screens. */
export interface IUIManager {
  getPinEnabled(): boolean;
  /** Lets go of the PIN lock's hold on the screen. */
  hidePinPage(waitTime?: number): void;
  /** Shows a message; resolved when the user has closed it. */
  alert(message: string, title?: string, options?: object): Outcome<[], []>;
  /** Asks a question; resolved when the user accepts, rejected when he does not. */
  confirm(message: string, title?: string, buttons?: string[]): Outcome<[], []>;
  exitApp(): void;
  checkCreated(): Outcome<[IUIManager], []>;
  findPageContainer($element?: JQuery): IPageContainer | undefined;
}
