import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Log } from '#core/debug/Log';
import { hvAjax } from '#core/net/hvAjax';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { format } from '#core/utils/format';
import { installer } from '#platform/installer';
import { ApplicationEvent } from './IApplication';

/** What the server tells of the newest version. */
interface VersionRecord {
  code: number;
  name: string;
  /** The package, over https, and its SHA-256 digest. */
  url?: string;
  digest?: string;
}

/** Beside the start page. */
const VERSION_URL = 'version.json';

/** Offers the user a newer version, if there is one, and installs it when he accepts. */
export function checkVersion(showAlerts = false): Outcome {
  const { app } = appDomain;
  const tellUpToDate = () => {
    const text = Strings.get('PRODUCT_UP_TO_DATE_VERSION') || 'You have the newest version.';
    if (showAlerts) app.getUIManager().alert(text, Strings.get('ATTENTION'));
  };
  return hvAjax<VersionRecord>(VERSION_URL, { dataType: 'json' })
    .done((record) => {
      Log.info(`version ${app.getVersionCode()}, on the server ${record.code}`);
      if (record.code > Number(app.getVersionCode())) offer(record);
      else tellUpToDate();
    })
    .fail(tellUpToDate);
}

function offer({ name, url = '', digest }: VersionRecord): void {
  const { app } = appDomain;
  const text = Strings.get('PRODUCT_NEW_VERSION') || 'Version {version} is there. Do you want to install it?';
  const onEnd = (isInstalled: boolean) => void app.trigger(ApplicationEvent.UPDATE_END, isInstalled);
  app
    .getUIManager()
    .confirm(format(text, { version: name }), Strings.get('ATTENTION'))
    .done(() => {
      app.trigger(ApplicationEvent.UPDATE_BEGIN);
      // Anybody on the way could replace a package that is neither encrypted nor named by its digest.
      if (!url.startsWith('https://') || !digest) onEnd(false);
      else
        fromPromise(installer.install(url, digest))
          .done(() => onEnd(true))
          .fail(() => onEnd(false));
    });
}
