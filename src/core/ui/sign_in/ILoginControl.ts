import type { RequestFailure } from '#core/net/RequestFailure';
import type { IUIControl } from '#core/ui/common/IUIControl';
import type { SignInParams } from '#core/user/IUserLoader';
import type { LoginReply } from '#core/user/LoginReply';

/** The form in which a user signs in. */
export interface ILoginControl extends IUIControl {
  /**
   * Signs in with what is given or, without parameters, with what is remembered. Answers whether a
   * sign-in was started.
   */
  authorize(params?: SignInParams): boolean;
}

/** How a sign-in ended; `args` holds the failure, or the reply of a server that wants a newer application. */
export type AuthorizationOutcome =
  | { success: true }
  | { success: false; isHttpError: boolean; needUpdate?: undefined; args: RequestFailure | [] }
  | { success: false; isHttpError: false; needUpdate: true; args: LoginReply };
