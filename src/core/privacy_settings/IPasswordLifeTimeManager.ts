import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { PrivacySettings } from './PrivacySettings';

/** Loads and saves how long the service keeps the customer's data and his password. */
export interface IPasswordLifeTimeManager {
  /** The one record that each load fills and the screen edits. */
  getPrivacySettings(): PrivacySettings;
  loadPrivacySettings(): Outcome<[PrivacySettings], RequestFailure>;
  updatePrivacySettings(settings: PrivacySettings): Outcome<[PrivacySettings], RequestFailure>;
}
