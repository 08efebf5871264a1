import type { Outcome } from '#core/base/Deferred';
import { hvTransBase } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { OwnedManager } from '#core/user/OwnedManager';
import { format } from '#core/utils/format';
import type { IPasswordLifeTimeManager } from './IPasswordLifeTimeManager';
import { PrivacySettings, type PrivacySettingsEntry } from './PrivacySettings';

/** Loads and saves how often positions are stored, and how long the customer's data and password live. */
export class PasswordLifeTimeManager extends OwnedManager implements IPasswordLifeTimeManager {
  static {
    Classes.createClass(PasswordLifeTimeManager, 'core.privacy_settings.PasswordLifeTimeManager');
  }

  private readonly m_privacySettings = new PrivacySettings();

  getPrivacySettings(): PrivacySettings {
    return this.m_privacySettings;
  }

  loadPrivacySettings(): Outcome<[PrivacySettings], RequestFailure> {
    const request = this.askService<{ settings?: PrivacySettingsEntry }>(
      urls.PRIVACY_SETTINGS_GET_URL,
      { accountid: appDomain.app.getUser().getAccountId() },
      { dataType: 'json' },
    );
    return request.then(({ settings }) => {
      this.m_privacySettings.loadFromData(settings);
      return this.m_privacySettings;
    });
  }

  updatePrivacySettings(settings: PrivacySettings): Outcome<[PrivacySettings], RequestFailure> {
    const user = appDomain.app.getUser();
    const url = format(urls.PRIVACY_SETTINGS_UPDATE_URL, {
      sessionId: encodeURIComponent(user.getSessionId() ?? ''),
      accountId: encodeURIComponent(user.getAccountId() ?? ''),
    });
    const request = hvTransBase(
      url,
      { settings: settings.toData() },
      { contentType: 'text/xml', keepClear: true },
    );
    return this.whileInUse(request).then(() => this.m_privacySettings);
  }
}
