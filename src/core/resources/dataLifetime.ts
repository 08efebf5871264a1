import { Strings } from './Strings';
import { fill } from './templates';

type Amount = number | string | null | undefined;

/** How long the service keeps the user's data, as the privacy settings hold it. */
interface DataLifetimeSettings {
  getSettingsForDataLifeTimeIsCustom(): boolean;
  getSettingsForDataLifeTimeDataLifeTime(): Amount;
  getSettingsForDataLifeTimeInterval(): Amount;
  getSettingsForDataLifeTimeDataLifeTimeServer(): Amount;
  getSettingsForDataLifeTimeIntervalServer(): Amount;
  getSettingsForDataLifeTimeDefault(): { datalifetime?: Amount; interval?: Amount };
}

/** The units of a lifetime, by the server's code. */
const UNITS = [
  undefined,
  { textId: 'DAYS_SHORT', days: 1 },
  { textId: 'MONTHS_SHORT', days: 30 },
  { textId: 'YEARS_SHORT', days: 365 },
];

const getUnit = (interval: Amount) => UNITS[Number(interval)];

/** Not a number without a unit, so that it neither equals another lifetime nor is shorter. */
const toDays = (lifetime: Amount, interval: Amount): number =>
  Number(lifetime ?? 0) * (getUnit(interval)?.days ?? Number.NaN);

export function formatLifetimeUnit(interval: Amount): string | undefined {
  const unit = getUnit(interval);
  return unit && Strings.get(unit.textId);
}

/** Asks before privacy settings are saved, with a warning when the data would be kept longer or shorter. */
export function askToSavePrivacySettings(settings: DataLifetimeSettings): string {
  const { datalifetime, interval } = settings.getSettingsForDataLifeTimeIsCustom()
    ? {
        datalifetime: settings.getSettingsForDataLifeTimeDataLifeTime(),
        interval: settings.getSettingsForDataLifeTimeInterval(),
      }
    : settings.getSettingsForDataLifeTimeDefault();
  const days = toDays(datalifetime, interval);
  const daysBefore = toDays(
    settings.getSettingsForDataLifeTimeDataLifeTimeServer(),
    settings.getSettingsForDataLifeTimeIntervalServer(),
  );
  const period = `${datalifetime ?? ''} ${formatLifetimeUnit(interval) ?? ''}`;
  const warningId = `DATALIFETIME_CHANGE_WARNING_${days < daysBefore ? 'LOWER' : 'UPPER'}`;
  const dLTWarning = days === daysBefore ? '' : `${fill(warningId, { period })}\n`;
  return fill('PRIVACY_SETTINGS_SAVE_TEXT', { dLTWarning });
}
