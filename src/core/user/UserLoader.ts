import type { Outcome } from '#core/base/Deferred';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import type { TrackerEntry } from '#core/trackers/ITracker';
import type { Listed } from '#core/utils/toList';
import type { AccountInfoReply, UserEntry } from './AccountInfoReply';
import { UserLoaderCrm } from './UserLoaderCrm';

/** For servers that tell the account in XML. */
export class UserLoader extends UserLoaderCrm {
  static {
    Classes.createClass(UserLoader, 'core.user.UserLoader');
  }

  protected override requestAccount(): Outcome<[reply: AccountInfoReply, ...unknown[]], RequestFailure> {
    return hvAjax<{ user?: UserEntry; tracker?: Listed<TrackerEntry> }>(urls.USER_LOAD_URL, {
      data: this.getAccountData(),
    }).then(({ user, tracker }) => ({ user, trackers: tracker }));
  }
}
