import type { Outcome } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import { getOrAdd } from '#core/system/getOrAdd';
import { HashTable } from '#core/system/HashTable';
import type { ITracker } from '#core/trackers/ITracker';
import { BasePolicyManager } from './BasePolicyManager';
import type { IPolicy } from './IPolicy';
import type { IPolicyManager } from './IPolicyManager';

/** The privacy policies of each tracker's contract. */
export class PolicyManager extends BasePolicyManager implements IPolicyManager {
  static {
    Classes.createClass(PolicyManager, 'core.policies.PolicyManager');
  }

  /** By the trackers' IMEIs. */
  private readonly m_policies = new HashTable<IHashTableCollection<IPolicy>>();

  getAccessLog(tracker: ITracker): IHashTableCollection<IPolicy> {
    return getOrAdd(this.m_policies, tracker.getImei(), () => new HashTableCollection());
  }

  load(tracker: ITracker): Outcome<[], RequestFailure> {
    return this.loadPolicies(this.getAccessLog(tracker), { imei: tracker.getImei() });
  }

  policyAcceptedContractUpdate(tracker: ITracker, accepted: boolean): Outcome<unknown[], RequestFailure> {
    return this.sendAnswer(accepted, { contractid: tracker.getProfileId() });
  }
}
