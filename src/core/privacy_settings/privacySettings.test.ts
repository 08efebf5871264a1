import { expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { openAccount } from '#core/trackers/account.fixture';
import { PasswordLifeTimeManager } from './PasswordLifeTimeManager';
import { PrivacySettings, type PrivacySettingsEntry } from './PrivacySettings';

const MONTHS = 2;
const YEARS = 3;
const PRODUCT = { datalifetime: 5, interval: YEARS } as const;

test('what is edited reaches the server, and all else goes back as it came', async () => {
  const account = await openAccount();
  await account.user.load();
  const number = Number(account.user.getAccountId());
  const readStored = async () => (await commands.readWorld(account.service)).privacySettings[number];
  await commands.changeWorld(account.service, {
    privacySettings: { [number]: { settingsfordatalifetime: { readonly: true, datalifetime: 2 } } },
  });
  const before = await readStored();

  const manager = new PasswordLifeTimeManager();
  const settings = await manager.loadPrivacySettings();
  expect(settings.getSettingsForDataLifeTimeDataLifeTime()).toBe(5);
  await manager.updatePrivacySettings(settings);
  expect(await readStored()).toEqual(before);

  settings.setSettingsForPasswordLifeTimeIsCustom(true);
  settings.setSettingsForPasswordLifeTimePasswordLifeTime(9);
  settings.setSettingsForPasswordLifeTimeInterval(MONTHS);
  expect(await manager.updatePrivacySettings(settings)).toBe(manager.getPrivacySettings());
  const password = { iscustom: true, readonly: false, passwordlifetime: 9, interval: MONTHS };
  expect(await readStored()).toEqual({ ...before, settingsforpasswordlifetime: password });

  vi.spyOn(account.user, 'getSessionId').mockReturnValue('a&b=c');
  manager.updatePrivacySettings(settings);
  const [{ fields }] = await vi.waitFor(async () => {
    const requests = await commands.readRequests(account.service, 'privacysettingsupdate.aspx');
    expect(requests).toHaveLength(3);
    return requests.slice(-1);
  });
  expect(fields.sessionid).toBe('a&b=c');
  vi.restoreAllMocks();
});

type DataSection = Partial<PrivacySettingsEntry['settingsfordatalifetime']>;

const load = (section: DataSection, info?: PrivacySettingsEntry['info']) => ({
  positionsfrequency: {},
  settingsfordatalifetime: { productsettings: PRODUCT, ...section },
  settingsforpasswordlifetime: {},
  info,
});

test.each<[string, DataSection, told: unknown[], inForce: unknown[]]>([
  ['his own', { iscustom: true, datalifetime: 8, interval: MONTHS }, [8, MONTHS], [8, MONTHS]],
  ['his own without a unit', { iscustom: true, datalifetime: 8 }, [8, YEARS], [8, YEARS]],
  ['none', { iscustom: true, datalifetime: 0, interval: MONTHS }, [5, MONTHS], [5, MONTHS]],
  ['one that he may not have', { iscustom: true, readonly: true, datalifetime: 8 }, [5, YEARS], [5, YEARS]],
  ['his own in figures', { iscustom: 1, readonly: 0, datalifetime: 8 }, [8, YEARS], [8, YEARS]],
  ['his own in texts', { iscustom: 'true', readonly: 'false', datalifetime: 8 }, [8, YEARS], [8, YEARS]],
  ['one that does not hold', { iscustom: false, datalifetime: 8, interval: MONTHS }, [8, MONTHS], [5, YEARS]],
])("the lifetime of a customer's data: %s", (_, section, told, inForce) => {
  const settings = new PrivacySettings();
  settings.loadFromData(load(section));
  expect([
    settings.getSettingsForDataLifeTimeDataLifeTime(),
    settings.getSettingsForDataLifeTimeInterval(),
  ]).toEqual(told);
  settings.setSettingsForDataLifeTimeDataLifeTime(1);
  expect([
    settings.getSettingsForDataLifeTimeDataLifeTimeServer(),
    settings.getSettingsForDataLifeTimeIntervalServer(),
  ]).toEqual(inForce);
});

test('texts stay until others come', () => {
  const settings = new PrivacySettings();
  settings.loadFromData(load({}, { graceperiodinfo: '30 days', datalifetimeinfo: 'Old data go' }));
  settings.loadFromData(load({}));
  expect(settings.getGracePeriodInfoText()).toBe('30 days');
  settings.loadFromData(load({}, { graceperiodinfo: '' }));
  expect([settings.getGracePeriodInfoText(), settings.getDataLifeTimeInfoText()]).toEqual([
    undefined,
    undefined,
  ]);
});
