import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { accountUrls } from '#core/net/accountUrls';
import { hvAjax, type RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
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
    const data = { sessionid: appDomain.app.getUser().getSessionId(), ...fields };
    const url = accountUrls.PRIVACY_SETTINGS_POLICIES_URL;
    return this.whileInUse(hvAjax<PoliciesReply>(url, { data, dataType: 'json' })).then((reply) => {
      if (reply.policies) update(policies, toList(reply.policies));
    });
  }

  protected sendAnswer(policyAccepted: boolean, fields?: RequestData): Outcome<unknown[], RequestFailure> {
    const data = { sessionid: appDomain.app.getUser().getSessionId(), ...fields, policyAccepted };
    return hvAjax(accountUrls.CONTRACT_UPDATE_URL, { data, dataType: 'json' });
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
