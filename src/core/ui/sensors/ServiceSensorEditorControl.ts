import { Strings } from '#core/resources/Strings';
import type { SensorDescEntry, SensorReaction } from '#core/sensors/ISensorDesc';
import type { ISensorValue, SensorValueEntry } from '#core/sensors/ISensorValue';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { TextArea } from '#core/ui/common/more/TextArea';
import type { TextInput } from '#core/ui/common/TextInput';
import { toList } from '#core/utils/toList';
import { EmailsValidator } from '#core/validators/EmailsValidator';
import { TextValidator } from '#core/validators/TextValidator';
import { BaseServiceEditorControl } from './BaseServiceEditorControl';
import { getDistanceUnit, toKm } from './distances';
import { saveSensor } from './saveSensor';
import { findEvents, getMultiplier } from './sensorEvents';

/** Sets the e-mail that reminds of the next service after some distance, or turns it off. */
export class ServiceSensorEditorControl extends BaseServiceEditorControl {
  static {
    Classes.createClass(ServiceSensorEditorControl, 'core.ui.sensors.ServiceSensorEditorControl');
  }

  override onCreated(): void {
    this.getAddress().setValidator(new EmailsValidator());
    this.getMessage().setValidator(new TextValidator());
    this.ui('resetButton')!.on('vclick', () => this.onResetButtonClick());
    super.onCreated();
  }

  /** There has to be an e-mail to write into. */
  override doValidate(): boolean {
    const hasMail = findMails(this.m_sensorValue?.rawData?.data).length > 0;
    return hasMail && super.doValidate() && this.getAddress().getIsValid() && this.getMessage().getIsValid();
  }

  protected override doFill({ desc, legend, rawData }: ISensorValue): void {
    this.ui('resetButton')!.setDisabled(!findEvents(rawData?.data).length);
    const value = legend?.eval()?.getValue();
    if (value === undefined) return;
    const [criterion, interval] = String(value).split(',');
    const mail = findMails(desc?.getRawData()).at(-1) ?? findMails(rawData?.data).at(-1);
    this.showUnit(this.countsTime() ? Strings.get('HEADER_HOURS_AFTER') : getDistanceUnit());
    this.m_criterion.showFromZero(Number.parseFloat(criterion));
    this.m_interval.showFromZero(Number.parseFloat(interval));
    this.getAddress().setText(mail?.address);
    this.getMessage().setText(mail?.message || getSubject());
  }

  protected override doGetRawData(): SensorValueEntry {
    const entry = super.doGetRawData();
    const [reminder] = findEvents(entry.data);
    const toStored = (typed: number) => {
      const stored = typed * getMultiplier(entry.data);
      return this.countsTime() ? stored : toKm(stored);
    };
    reminder.criterion = this.m_criterion.read(reminder.criterion, toStored);
    reminder.reset_interval = this.m_interval.read(reminder.reset_interval, toStored);
    for (const mail of findMails(entry.data)) {
      mail.address = this.getAddress().getText();
      mail.message = this.getMessage().getText();
      mail.subject = getSubject();
    }
    return entry;
  }

  /** Without numbers nobody is reminded. */
  private onResetButtonClick(): void {
    this.m_criterion.typeZero();
    this.m_interval.typeZero();
    saveSensor(this);
  }

  private countsTime(): boolean {
    return this.m_sensorValue?.desc?.getUnit() === 'sec';
  }

  private getAddress(): TextInput {
    return this.ui<TextInput>('emailInput')!;
  }

  private getMessage(): TextArea {
    return this.ui<TextArea>('messageSensorInput')!;
  }
}

const findMails = (data: SensorDescEntry | undefined): SensorReaction[] =>
  toList((findEvents(data)[0]?.reactions || undefined)?.reaction).filter(({ type }) => type === 'email_send');

const getSubject = (): string =>
  Strings.get('MESSAGE_SERVICE_MAINTENANCE', appDomain.app.getTracker()!.getName());
