import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Log } from '#core/debug/Log';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { format } from '#core/utils/format';
import { installer } from '#platform/installer';
import { ApplicationEvent } from './IApplication';

/** What the server tells of the newest version. */
export interface VersionRecord {
  code: number;
  name: string;
}

/** Beside the start page: each build puts its own there. */
const VERSION_URL = 'version.json';

export const loadVersion = (): Outcome<[VersionRecord], RequestFailure> =>
  hvAjax<VersionRecord>(VERSION_URL, { dataType: 'json' }).then((record) => record);

/** Compares the newest version with this one, and offers it to the user. */
export function checkVersion(
  version: Outcome<[VersionRecord], RequestFailure>,
  showAlerts: boolean,
): Outcome<[VersionRecord], RequestFailure> {
  const { app } = appDomain;
  const tellUpToDate = () => {
    if (showAlerts)
      app.getUIManager().alert(Strings.get('PRODUCT_UP_TO_DATE_VERSION'), Strings.get('ATTENTION'));
  };
  return version
    .done((record) => {
      Log.info(`version ${app.getVersionCode()}, on the server ${record.code}`);
      if (record.code > Number(app.getVersionCode())) offer(record);
      else tellUpToDate();
    })
    .fail(tellUpToDate);
}

function offer({ name }: VersionRecord): void {
  const { app } = appDomain;
  const question = format(Strings.get('PRODUCT_NEW_VERSION'), { version: name });
  const onEnd = (isInstalled: boolean) => void app.trigger(ApplicationEvent.UPDATE_END, isInstalled);
  app
    .getUIManager()
    .confirm(question, Strings.get('ATTENTION'))
    .done(() => {
      app.trigger(ApplicationEvent.UPDATE_BEGIN);
      fromPromise(installer.install())
        .done(() => onEnd(true))
        .fail(() => onEnd(false));
    });
}
