import { type Context, type Pages, readFlag } from '../Context';
import { reject } from '../Refusal';
import type { PrivacySettings } from '../world/privacySettings';
import type { Data } from '../xml';

export const pages: Pages = {
  'GET accounts/v1_5/sf/privacysettingsget.aspx': (context) => ({
    settings: findSettings(context) as unknown as Data,
  }),

  'POST accounts/v1_5/sf/privacysettingsupdate.aspx': (context) => {
    const settings = findSettings(context);
    const { positionsfrequency, settingsfordatalifetime, settingsforpasswordlifetime } = settings;
    settings.caronlyprofiling = readSwitch(context, 'caronlyprofiling');
    settings.disabledbe = readSwitch(context, 'disabledbe');
    settings.privacymodeenabled = readSwitch(context, 'privacymodeenabled');
    Object.assign(positionsfrequency, {
      iscustom: readSwitch(context, 'positionsfrequency/iscustom'),
      positionsfrequency: readCount(context, 'positionsfrequency/positionsfrequency'),
    });
    Object.assign(settingsfordatalifetime, {
      iscustom: readSwitch(context, 'settingsfordatalifetime/iscustom'),
      datalifetime: readCount(context, 'settingsfordatalifetime/datalifetime'),
      interval: readCount(context, 'settingsfordatalifetime/interval'),
    });
    Object.assign(settingsforpasswordlifetime, {
      iscustom: readSwitch(context, 'settingsforpasswordlifetime/iscustom'),
      passwordlifetime: readCount(context, 'settingsforpasswordlifetime/passwordlifetime'),
      interval: readCount(context, 'settingsforpasswordlifetime/interval'),
    });
    return {};
  },
};

function findSettings(context: Context): PrivacySettings {
  const { accountId } = context.account();
  if (context.text('accountid') !== String(accountId)) reject('not the account of this session');
  return context.world.privacySettings[accountId];
}

const readSwitch = (context: Context, path: string): boolean =>
  readFlag(context.element(`settings/${path}`), path);

/** A count that is not set is empty, or not there. */
function readCount(context: Context, path: string): number | undefined {
  const [text = ''] = context.elements(`settings/${path}`);
  if (!/^\d*$/.test(text)) reject(`${path} is no whole number`);
  return Number(text) || undefined;
}
