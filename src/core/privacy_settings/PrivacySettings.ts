import { Classes } from '#core/system/Classes';
import { type Flag, isTrue } from '#core/utils/isTrue';
import type { XmlContentRecord } from '#core/utils/json2xml';

interface DataLifeTime {
  datalifetime?: number;
  /** The unit, in any lifetime: 1 day, 2 month, 3 year. */
  interval?: number;
}

/** The settings as the server sends them. */
export interface PrivacySettingsEntry {
  caronlyprofiling?: Flag;
  disabledbe?: Flag;
  privacymodeenabled?: Flag;
  positionsfrequency: { positionsfrequency?: number; iscustom?: Flag; readonly?: Flag };
  settingsfordatalifetime: DataLifeTime & {
    iscustom?: Flag;
    readonly?: Flag;
    maxdays?: number;
    maxmonths?: number;
    maxyears?: number;
    productsettings?: DataLifeTime;
  };
  settingsforpasswordlifetime: {
    passwordlifetime?: number;
    interval?: number;
    iscustom?: Flag;
    readonly?: Flag;
  };
  info?: {
    datadeletionstatusinfo?: string;
    datalifetimeinfo?: string;
    graceperiodinfo?: string;
    maxdatalifetimeinfo?: string;
  };
}

/**
 * How often positions are stored, how long data are kept and how long a password lasts. Each is the
 * customer's own choice (`IsCustom`) or the product's, and may be closed to him (`Readonly`). The record holds
 * what the server sent, with what was edited since.
 */
export class PrivacySettings {
  static {
    Classes.createClass(PrivacySettings, 'core.privacy_settings.PrivacySettings');
  }

  private m_settings: PrivacySettingsEntry = fillUp();
  private m_loaded = this.m_settings;
  private m_lifeTimeInForce: DataLifeTime = {};

  loadFromData(settings: PrivacySettingsEntry | undefined): void {
    if (!settings) return;
    this.m_loaded = { ...settings, info: settings.info ?? this.m_settings.info };
    this.undo();
    this.m_lifeTimeInForce = this.getSettingsForDataLifeTimeIsCustom()
      ? {
          datalifetime: this.getSettingsForDataLifeTimeDataLifeTime(),
          interval: this.getSettingsForDataLifeTimeInterval(),
        }
      : this.getSettingsForDataLifeTimeDefault();
  }

  /** Takes back what was edited since the settings were loaded. */
  undo(): void {
    this.m_settings = fillUp(this.m_loaded);
  }

  /** What the server takes. What nobody has changed goes back as it came. */
  toData(): XmlContentRecord {
    const { caronlyprofiling, disabledbe, privacymodeenabled, ...sections } = this.m_settings;
    const frequency = sections.positionsfrequency;
    const data = sections.settingsfordatalifetime;
    const password = sections.settingsforpasswordlifetime;
    return {
      caronlyprofiling,
      disabledbe,
      positionsfrequency: {
        iscustom: frequency.iscustom,
        positionsfrequency: frequency.positionsfrequency,
      },
      privacymodeenabled,
      settingsfordatalifetime: {
        iscustom: data.iscustom,
        datalifetime: data.datalifetime || '',
        interval: data.interval || '',
      },
      settingsforpasswordlifetime: {
        iscustom: password.iscustom,
        passwordlifetime: password.passwordlifetime || '',
        interval: password.interval || '',
      },
    };
  }

  getCarOnlyProfiling(): boolean {
    return isTrue(this.m_settings.caronlyprofiling);
  }

  setCarOnlyProfiling(carOnlyProfiling: boolean): void {
    this.m_settings.caronlyprofiling = carOnlyProfiling;
  }

  getDisabledbe(): boolean {
    return isTrue(this.m_settings.disabledbe);
  }

  setDisabledbe(disabledbe: boolean): void {
    this.m_settings.disabledbe = disabledbe;
  }

  getPrivacyModeEnabled(): boolean {
    return isTrue(this.m_settings.privacymodeenabled);
  }

  setPrivacyModeEnabled(enabled: boolean): void {
    this.m_settings.privacymodeenabled = enabled;
  }

  /** In minutes. */
  getPositionsFrequencyPositionsFrequency(): number | undefined {
    return this.m_settings.positionsfrequency.positionsfrequency;
  }

  setPositionsFrequencyPositionsFrequency(minutes: number | undefined): void {
    this.m_settings.positionsfrequency.positionsfrequency = minutes;
  }

  getPositionsFrequencyIsCustom(): boolean {
    return isTrue(this.m_settings.positionsfrequency.iscustom);
  }

  setPositionsFrequencyIsCustom(isCustom: boolean): void {
    this.m_settings.positionsfrequency.iscustom = isCustom;
  }

  getPositionsFrequencyReadonly(): boolean {
    return isTrue(this.m_settings.positionsfrequency.readonly);
  }

  setPositionsFrequencyReadonly(readonly: boolean): void {
    this.m_settings.positionsfrequency.readonly = readonly;
  }

  /** The product's where the customer has none of his own, or may not have one. */
  getSettingsForDataLifeTimeDataLifeTime(): number | undefined {
    return this.readDataLifeTime('datalifetime');
  }

  setSettingsForDataLifeTimeDataLifeTime(lifeTime: number | undefined): void {
    this.m_settings.settingsfordatalifetime.datalifetime = lifeTime;
  }

  getSettingsForDataLifeTimeInterval(): number | undefined {
    return this.readDataLifeTime('interval');
  }

  setSettingsForDataLifeTimeInterval(interval: number | undefined): void {
    this.m_settings.settingsfordatalifetime.interval = interval;
  }

  getSettingsForDataLifeTimeIsCustom(): boolean {
    return isTrue(this.m_settings.settingsfordatalifetime.iscustom);
  }

  setSettingsForDataLifeTimeIsCustom(isCustom: boolean): void {
    this.m_settings.settingsfordatalifetime.iscustom = isCustom;
  }

  getSettingsForDataLifeTimeReadonly(): boolean {
    return isTrue(this.m_settings.settingsfordatalifetime.readonly);
  }

  setSettingsForDataLifeTimeReadonly(readonly: boolean): void {
    this.m_settings.settingsfordatalifetime.readonly = readonly;
  }

  getSettingsForDataLifeTimeMaxDays(): number | undefined {
    return this.m_settings.settingsfordatalifetime.maxdays;
  }

  setSettingsForDataLifeTimeMaxDays(days: number | undefined): void {
    this.m_settings.settingsfordatalifetime.maxdays = days;
  }

  getSettingsForDataLifeTimeMaxMonths(): number | undefined {
    return this.m_settings.settingsfordatalifetime.maxmonths;
  }

  setSettingsForDataLifeTimeMaxMonths(months: number | undefined): void {
    this.m_settings.settingsfordatalifetime.maxmonths = months;
  }

  getSettingsForDataLifeTimeMaxYears(): number | undefined {
    return this.m_settings.settingsfordatalifetime.maxyears;
  }

  setSettingsForDataLifeTimeMaxYears(years: number | undefined): void {
    this.m_settings.settingsfordatalifetime.maxyears = years;
  }

  getSettingsForDataLifeTimeDefault(): DataLifeTime {
    return this.m_settings.settingsfordatalifetime.productsettings ?? {};
  }

  /** What was in force when the settings were loaded. */
  getSettingsForDataLifeTimeDataLifeTimeServer(): number | undefined {
    return this.m_lifeTimeInForce.datalifetime;
  }

  getSettingsForDataLifeTimeIntervalServer(): number | undefined {
    return this.m_lifeTimeInForce.interval;
  }

  getSettingsForPasswordLifeTimePasswordLifeTime(): number | undefined {
    return this.m_settings.settingsforpasswordlifetime.passwordlifetime;
  }

  setSettingsForPasswordLifeTimePasswordLifeTime(lifeTime: number | undefined): void {
    this.m_settings.settingsforpasswordlifetime.passwordlifetime = lifeTime;
  }

  getSettingsForPasswordLifeTimeInterval(): number | undefined {
    return this.m_settings.settingsforpasswordlifetime.interval;
  }

  setSettingsForPasswordLifeTimeInterval(interval: number | undefined): void {
    this.m_settings.settingsforpasswordlifetime.interval = interval;
  }

  getSettingsForPasswordLifeTimeIsCustom(): boolean {
    return isTrue(this.m_settings.settingsforpasswordlifetime.iscustom);
  }

  setSettingsForPasswordLifeTimeIsCustom(isCustom: boolean): void {
    this.m_settings.settingsforpasswordlifetime.iscustom = isCustom;
  }

  getSettingsForPasswordLifeTimeReadonly(): boolean {
    return isTrue(this.m_settings.settingsforpasswordlifetime.readonly);
  }

  setSettingsForPasswordLifeTimeReadonly(readonly: boolean): void {
    this.m_settings.settingsforpasswordlifetime.readonly = readonly;
  }

  getdateDeletionsStatusInfoText(): string | undefined {
    return this.m_settings.info?.datadeletionstatusinfo || undefined;
  }

  getDataLifeTimeInfoText(): string | undefined {
    return this.m_settings.info?.datalifetimeinfo || undefined;
  }

  getGracePeriodInfoText(): string | undefined {
    return this.m_settings.info?.graceperiodinfo || undefined;
  }

  getMaxDataLifeTimeInfoText(): string | undefined {
    return this.m_settings.info?.maxdatalifetimeinfo || undefined;
  }

  private readDataLifeTime<Name extends keyof DataLifeTime>(name: Name): DataLifeTime[Name] {
    const section = this.m_settings.settingsfordatalifetime;
    return (!this.getSettingsForDataLifeTimeReadonly() && section[name]) || section.productsettings?.[name];
  }
}

/** A server may leave out a section of which it has nothing to tell. */
const fillUp = (settings?: PrivacySettingsEntry): PrivacySettingsEntry => ({
  ...settings,
  positionsfrequency: { ...settings?.positionsfrequency },
  settingsfordatalifetime: { ...settings?.settingsfordatalifetime },
  settingsforpasswordlifetime: { ...settings?.settingsforpasswordlifetime },
});

export type IPrivacySettings = PrivacySettings;
