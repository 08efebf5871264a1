/** The unit of a lifetime: 1 day, 2 month, 3 year. */
export type LifeTimeInterval = 1 | 2 | 3;

export interface DataLifeTime {
  datalifetime?: number;
  interval?: LifeTimeInterval;
}

/** The settings as the server sends them. */
export interface PrivacySettingsEntry {
  caronlyprofiling?: boolean;
  disabledbe?: boolean;
  privacymodeenabled?: boolean;
  positionsfrequency: { positionsfrequency?: number; iscustom?: boolean; readonly?: boolean };
  settingsfordatalifetime: DataLifeTime & {
    iscustom?: boolean;
    readonly?: boolean;
    maxdays?: number;
    maxmonths?: number;
    maxyears?: number;
    productsettings?: DataLifeTime;
  };
  settingsforpasswordlifetime: {
    passwordlifetime?: number;
    interval?: LifeTimeInterval;
    iscustom?: boolean;
    readonly?: boolean;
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
 * customer's own choice (`IsCustom`) or the product's, and may be closed to him (`Readonly`).
 */
export interface IPrivacySettings {
  loadFromData(settings: PrivacySettingsEntry | undefined): void;

  getCarOnlyProfiling(): boolean | undefined;
  setCarOnlyProfiling(carOnlyProfiling: boolean): void;
  getDisabledbe(): boolean | undefined;
  setDisabledbe(disabledbe: boolean): void;
  getPrivacyModeEnabled(): boolean | undefined;
  setPrivacyModeEnabled(enabled: boolean): void;

  /** In minutes. */
  getPositionsFrequencyPositionsFrequency(): number | undefined;
  setPositionsFrequencyPositionsFrequency(minutes: number | undefined): void;
  getPositionsFrequencyIsCustom(): boolean | undefined;
  setPositionsFrequencyIsCustom(isCustom: boolean): void;
  getPositionsFrequencyReadonly(): boolean | undefined;
  setPositionsFrequencyReadonly(readonly: boolean): void;

  getSettingsForDataLifeTimeDataLifeTime(): number | undefined;
  setSettingsForDataLifeTimeDataLifeTime(lifeTime: number | undefined): void;
  getSettingsForDataLifeTimeInterval(): LifeTimeInterval | undefined;
  setSettingsForDataLifeTimeInterval(interval: LifeTimeInterval | undefined): void;
  getSettingsForDataLifeTimeIsCustom(): boolean | undefined;
  setSettingsForDataLifeTimeIsCustom(isCustom: boolean): void;
  getSettingsForDataLifeTimeReadonly(): boolean | undefined;
  setSettingsForDataLifeTimeReadonly(readonly: boolean): void;
  getSettingsForDataLifeTimeMaxDays(): number | undefined;
  setSettingsForDataLifeTimeMaxDays(days: number | undefined): void;
  getSettingsForDataLifeTimeMaxMonths(): number | undefined;
  setSettingsForDataLifeTimeMaxMonths(months: number | undefined): void;
  getSettingsForDataLifeTimeMaxYears(): number | undefined;
  setSettingsForDataLifeTimeMaxYears(years: number | undefined): void;
  getSettingsForDataLifeTimeDefault(): DataLifeTime | undefined;
  /** As loaded, whatever was edited since. */
  getSettingsForDataLifeTimeDataLifeTimeServer(): number | undefined;
  getSettingsForDataLifeTimeIntervalServer(): LifeTimeInterval | undefined;

  getSettingsForPasswordLifeTimePasswordLifeTime(): number | undefined;
  setSettingsForPasswordLifeTimePasswordLifeTime(lifeTime: number | undefined): void;
  getSettingsForPasswordLifeTimeInterval(): LifeTimeInterval | undefined;
  setSettingsForPasswordLifeTimeInterval(interval: LifeTimeInterval | undefined): void;
  getSettingsForPasswordLifeTimeIsCustom(): boolean | undefined;
  setSettingsForPasswordLifeTimeIsCustom(isCustom: boolean): void;
  getSettingsForPasswordLifeTimeReadonly(): boolean | undefined;
  setSettingsForPasswordLifeTimeReadonly(readonly: boolean): void;

  getdateDeletionsStatusInfoText(): string | undefined;
  getDataLifeTimeInfoText(): string | undefined;
  getGracePeriodInfoText(): string | undefined;
  getMaxDataLifeTimeInfoText(): string | undefined;
}
