import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { accountUrls } from '#core/net/accountUrls';
import type { RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import { OwnedManager } from '#core/user/OwnedManager';
import { type Listed, toList } from '#core/utils/toList';
import type { IPolicy, PolicyEntry } from './IPolicy';
import { Policy } from './Policy';

interface PoliciesReply {
  policies?: Listed<PolicyEntry>;
}

/** Asks for policies and sends the user's answer; the fields of a derived class say whose they are. */
export abstract class BasePolicyManager extends OwnedManager {
  static {
    Classes.createClass(BasePolicyManager, 'core.policies.BasePolicyManager');
  }

  protected loadPolicies(
    policies: IHashTableCollection<IPolicy>,
    fields?: RequestData,
  ): Outcome<[], RequestFailure> {
    const url = accountUrls.PRIVACY_SETTINGS_POLICIES_URL;
    return this.askService<PoliciesReply>(url, fields, { dataType: 'json' }).then((reply) => {
      if (reply.policies) update(policies, toList(reply.policies));
    });
  }

  protected sendAnswer(policyAccepted: boolean, fields?: RequestData): Outcome<unknown[], RequestFailure> {
    const answer = { ...fields, policyAccepted };
    return this.askService(accountUrls.CONTRACT_UPDATE_URL, answer, { dataType: 'json' });
  }
}

/** A policy that was known keeps its place. */
function update(policies: IHashTableCollection<IPolicy>, entries: PolicyEntry[]): void {
  updateRecords(policies, entries, {
    getKey: ({ url }) => url ?? '',
    make: (index) => {
      const policy = new Policy();
      policy.setIndex(index);
      return policy;
    },
  });
}
