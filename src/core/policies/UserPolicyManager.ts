import type { Outcome } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import { BasePolicyManager } from './BasePolicyManager';
import type { IPolicy } from './IPolicy';

/** The privacy policies of the account as a whole, for products whose trackers have none of their own. */
export class UserPolicyManager extends BasePolicyManager {
  static {
    Classes.createClass(UserPolicyManager, 'core.policies.UserPolicyManager');
  }

  private readonly m_policies = new HashTableCollection<IPolicy>();

  getAccessLog(): IHashTableCollection<IPolicy> {
    return this.m_policies;
  }

  load(): Outcome<[], RequestFailure> {
    return this.loadPolicies(this.m_policies);
  }

  policyAcceptedContractUpdate(accepted: boolean): Outcome<unknown[], RequestFailure> {
    return this.sendAnswer(accepted);
  }
}

export type IUserPolicyManager = UserPolicyManager;
