import { accountUrls } from '#core/net/accountUrls';
import { appDomain } from '#core/system/appDomain';
import { openOutside } from '#platform/outside';

/** Shows the service's privacy agreement in the user's language. */
export function openPrivacyAgreement(): void {
  openOutside(`${accountUrls.PRIVACY_AGREEMENT_URL}?locale=${appDomain.app.getLocale()}`);
}
