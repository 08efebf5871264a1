import type { PrivacySettings } from '#core/privacy_settings/PrivacySettings';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import type { Label } from '#core/ui/common/Label';
import type { Notice } from '#core/ui/common/Notice';
import { tellLoadFailure } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import { IntValidator } from '#core/validators/IntValidator';
import { CustomChoice } from './CustomChoice';

const MAX_MINUTES = 480;

/** How long data may be kept where the server names no limits. */
const MAX_DAYS = 1825;
const MAX_MONTHS = 60;
const MAX_YEARS = 5;

const MONTH = 2;
const YEAR = 3;

/** The form for how often positions are stored, and how long the user's data and his password live. */
export class PasswordLifeTimeEditorControl extends BaseValidatable(BaseUIControl) {
  static {
    Classes.createClass(PasswordLifeTimeEditorControl, 'core.ui.PasswordLifeTimeEditorControl');
  }

  /** What the form shows. */
  private m_settings?: PrivacySettings;
  /** For the settings. What is typed until then would be lost. */
  private readonly m_wait = new Wait(this, '> *');
  /** Of the lifetime of data, in days, months and years. */
  private m_limits: IntValidator[] = [];
  private m_frequency!: CustomChoice;
  private m_dataLifeTime!: CustomChoice;
  private m_passwordLifeTime!: CustomChoice;

  override onCreated(): void {
    super.onCreated();
    const onChange = () => this.validate();
    this.m_frequency = new CustomChoice(this, 'positionFrequency', onChange);
    this.m_dataLifeTime = new CustomChoice(this, 'settingsForDataLifeTime', onChange);
    this.m_passwordLifeTime = new CustomChoice(this, 'passwordLifeTime', onChange);
    this.m_frequency.setValidator(new IntValidator(1, MAX_MINUTES));
    this.m_passwordLifeTime.setValidator(new IntValidator());
    this.ui('settingsForDataLifeTimeDefaultRadio')!.on('vclick', () => this.showDefaultLifeTime());
    this.jq('settingsForDataLifeDateTimeChooser').on('change', () =>
      this.onSettingsForDataLifeDateTimeChooser(),
    );
    this.ui('retryButton')!.on('vclick', () => this.fill());
  }

  fill(): void {
    const manager = appDomain.app.getPasswordLifeTimeManager();
    if (this.m_settings !== manager.getPrivacySettings()) this.show(undefined);
    const load = this.m_wait
      .follow(manager.loadPrivacySettings())
      .done((settings) => this.show(settings))
      .fail((...failure) => {
        if (!this.m_settings) this.ui<Notice>('notice')!.tell(failure);
      });
    tellLoadFailure(this, load);
  }

  /** Writes the form into the settings, once there are some. */
  getPrivacySettingsData(): PrivacySettings | undefined {
    const settings = this.m_settings;
    if (!settings) return undefined;
    // An earlier choice may not have been saved.
    settings.undo();
    this.m_frequency.gather(
      (isCustom) => settings.setPositionsFrequencyIsCustom(isCustom),
      (minutes) => settings.setPositionsFrequencyPositionsFrequency(minutes),
    );
    this.m_dataLifeTime.gather(
      (isCustom) => settings.setSettingsForDataLifeTimeIsCustom(isCustom),
      (lifeTime, interval) => {
        settings.setSettingsForDataLifeTimeDataLifeTime(lifeTime);
        settings.setSettingsForDataLifeTimeInterval(interval);
      },
    );
    this.m_passwordLifeTime.gather(
      (isCustom) => settings.setSettingsForPasswordLifeTimeIsCustom(isCustom),
      (lifeTime, interval) => {
        settings.setSettingsForPasswordLifeTimePasswordLifeTime(lifeTime);
        settings.setSettingsForPasswordLifeTimeInterval(interval);
      },
    );
    return settings;
  }

  /** Lets the user choose among the units that his limits leave, and a value within the limit of the present one. */
  onSettingsForDataLifeDateTimeChooser(): void {
    const [, months, years] = this.m_limits.map((limit) => limit.getMaxValue());
    const $chooser = this.jq('settingsForDataLifeDateTimeChooser');
    $chooser.find(`[value="${MONTH}"]`).prop('disabled', !months && !years);
    $chooser.find(`[value="${YEAR}"]`).prop('disabled', !years);
    this.m_dataLifeTime.setValidator(this.m_limits[this.m_dataLifeTime.getUnit() - 1]);
  }

  getDayString(count: number): string {
    return getUnitWord('DAYS', count);
  }

  getMonthString(count: number): string {
    return getUnitWord('MONTH', count);
  }

  getYearString(count: number): string {
    return getUnitWord('YEARS', count);
  }

  override doValidate(): boolean {
    const choices = [this.m_frequency, this.m_dataLifeTime, this.m_passwordLifeTime];
    const isValid = choices.every((choice) => choice.getIsValid());
    const isLocked = choices.every((choice) => choice.getIsLocked());
    this.ui('saveButton')!.setDisabled(!isValid || isLocked || !this.m_settings);
    this.ui('maxValueFrequencyText')!.setVisible(
      this.m_frequency.getIsCustom() && !this.m_frequency.getIsLocked(),
    );
    return isValid;
  }

  private show(settings: PrivacySettings | undefined): void {
    this.m_settings = settings;
    this.ui('notice')!.setVisible(false);
    this.ui('privacyContainer')!.setVisible(Boolean(settings));
    if (settings) {
      this.showTexts(settings);
      this.showChoices(settings);
      this.onSettingsForDataLifeDateTimeChooser();
    }
    this.validate();
  }

  private showTexts(settings: PrivacySettings): void {
    const { datalifetime, interval } = settings.getSettingsForDataLifeTimeDefault();
    const period = datalifetime ? ` (${datalifetime} ${Strings.get('INTERVAL_SHORT', interval)})` : '';
    this.ui<Label>('defaultSettingsForDataLifeTimeLabel')!.setText(Strings.get('DEFAULT_MODE') + period);
    const notes = {
      dataLifeTimeInfoText: settings.getDataLifeTimeInfoText(),
      maxDataLifeTimeInfoText: settings.getMaxDataLifeTimeInfoText(),
      dateDeletionsStatusInfoText: settings.getdateDeletionsStatusInfoText(),
    };
    for (const [id, text] of Object.entries(notes)) this.showText(id, id, text);
    this.ui('alertSection')!.setVisible(Object.values(notes).some(Boolean));
    this.showText('gracePeriodInfoText', 'graceContainer', settings.getGracePeriodInfoText());
  }

  private showText(labelId: string, containerId: string, text = ''): void {
    this.ui<Label>(labelId)!.setText(text);
    this.ui(containerId)!.setVisible(text !== '');
  }

  /** Where nothing is set yet, the fields offer something to begin with. */
  private showChoices(settings: PrivacySettings): void {
    this.m_frequency.show({
      isCustom: settings.getPositionsFrequencyIsCustom(),
      isLocked: settings.getPositionsFrequencyReadonly(),
      value: settings.getPositionsFrequencyPositionsFrequency() || 1,
    });
    this.m_limits = [
      new IntValidator(1, settings.getSettingsForDataLifeTimeMaxDays() ?? MAX_DAYS),
      new IntValidator(1, settings.getSettingsForDataLifeTimeMaxMonths() ?? MAX_MONTHS),
      new IntValidator(1, settings.getSettingsForDataLifeTimeMaxYears() ?? MAX_YEARS),
    ];
    const isLocked = settings.getSettingsForDataLifeTimeReadonly();
    this.m_dataLifeTime.show({
      isCustom: isLocked || settings.getSettingsForDataLifeTimeIsCustom(),
      isLocked,
      value: settings.getSettingsForDataLifeTimeDataLifeTime() || 5,
      unit: settings.getSettingsForDataLifeTimeInterval() || YEAR,
    });
    this.m_passwordLifeTime.show({
      isCustom: settings.getSettingsForPasswordLifeTimeIsCustom(),
      isLocked: settings.getSettingsForPasswordLifeTimeReadonly(),
      value: settings.getSettingsForPasswordLifeTimePasswordLifeTime() || 6,
      unit: settings.getSettingsForPasswordLifeTimeInterval() || MONTH,
    });
  }

  private showDefaultLifeTime(): void {
    const { datalifetime, interval } = this.m_settings!.getSettingsForDataLifeTimeDefault();
    this.m_dataLifeTime.showValue(datalifetime, interval);
    this.onSettingsForDataLifeDateTimeChooser();
  }
}

/** Slavic languages have a form for 1, 21, 31 …, one for 2 to 4, 22 to 24 …, and one for all other counts. */
function getUnitWord(unit: 'DAYS' | 'MONTH' | 'YEARS', count: number): string {
  const rest = Math.abs(count) % 100;
  const last = rest > 10 && rest < 20 ? 0 : rest % 10;
  const form = last === 1 ? 1 : last > 1 && last < 5 ? 2 : 3;
  return Strings.get(`MAX_VALUE_POLICY_${unit}_${form}`);
}
