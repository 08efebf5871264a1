import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IUIControl } from '#core/ui/common/IUIControl';

/** Lets the user read the policies of the selected tracker, and accept or decline them. */
export interface IPoliciesListControl extends IUIControl {
  load(): Outcome<[], RequestFailure>;
}
