import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IPolicy } from './IPolicy';

/** The privacy policies of the account as a whole. */
export interface IUserPolicyManager {
  /** By their addresses. */
  getAccessLog(): IHashTableCollection<IPolicy>;
  load(): Outcome<[], RequestFailure>;
  /** Tells the server whether the user accepts the policies. */
  policyAcceptedContractUpdate(accepted: boolean): Outcome<unknown[], RequestFailure>;
  /** Ends the manager's work when another user's takes its place. */
  release(): void;
}
