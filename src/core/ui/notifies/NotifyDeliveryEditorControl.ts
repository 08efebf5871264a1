import { WatchHelper } from '#core/helpers/WatchHelper';
import type { INotifyDataEditor } from '#core/notifies/INotifyEditor';
import * as ServiceIds from '#core/rates/ServiceIds';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { BaseValidatable } from '#core/ui/common/BaseValidatable';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import type { IList } from '#core/ui/common/IList';
import type { Checkbox } from '#core/ui/common/more/Checkbox';
import { judgeWithChildren } from '#core/ui/common/more/judgeWithChildren';
import type { TextInput } from '#core/ui/common/TextInput';
import type { ObjectListControl } from '#core/ui/places/ObjectListControl';
import { EmailsValidator } from '#core/validators/EmailsValidator';
import { PhoneValidatorSimple } from '#core/validators/PhoneValidatorSimple';
import type { DayTimePicker } from './DayTimePicker';
import type { INotifyPartEditor } from './INotifyEditor';
import { nameLists } from './nameLists';

export type INotifyDeliveryEditorControl = INotifyPartEditor;

/** The ways in which a notice can go, and what a vehicle's tariff must hold for each. */
const CHANNELS = {
  push: ServiceIds.TRACKER_NOTIFY_PUSH,
  email: ServiceIds.TRACKER_NOTIFY_EMAIL,
  sms: ServiceIds.TRACKER_NOTIFY_SMS,
  crm: ServiceIds.TRACKER_NOTIFY_CRM,
} as const;

type Channel = keyof typeof CHANNELS;

const CHANNEL_NAMES = Object.keys(CHANNELS) as Channel[];

const isOffered = (channel: Channel, tracker: ITracker): boolean =>
  Boolean(appDomain.app.getRateManager().getEnabledService(tracker, CHANNELS[channel]));

/** For which vehicles a rule holds and when, how its notice goes out, and what that says. */
export class NotifyDeliveryEditorControl
  extends BaseValidatable(BaseUIControl)
  implements INotifyDeliveryEditorControl
{
  static {
    Classes.createClass(NotifyDeliveryEditorControl, 'core.ui.notifies.NotifyDeliveryEditorControl');
  }

  private m_dataModelEditor?: INotifyDataEditor;
  private readonly m_onDayTimeChanged = () => {
    this.invalidateDayTime();
    this.validate();
  };

  override onCreated(): void {
    super.onCreated();
    const trackers = this.getTrackers();
    trackers.setRenderer((tracker, $row) => {
      $row.find('#name').text(tracker.getName());
      for (const channel of CHANNEL_NAMES) $row.find(`#${channel}`).toggle(isOffered(channel, tracker));
    });
    trackers.addCBSelectedItem(() => this.onChannelsChanged());
    for (const channel of CHANNEL_NAMES)
      this.getCheckBox(channel).on('change', () => this.onChannelsChanged());
    this.getInput('email').setValidator(new EmailsValidator());
    this.getInput('sms').setValidator(new PhoneValidatorSimple());
    this.getCheckBox('dayTime').on('change', this.m_onDayTimeChanged);
    this.getDayTimePicker().on(UIEvents.DAY_TIME_CHANGED, this.m_onDayTimeChanged);
    judgeWithChildren(this);
    nameLists(this);
    this.validate();
  }

  override remove(): void {
    this.unwatchEditor();
    super.remove();
  }

  /** Among a thousand vehicles, the chosen one would be out of sight, and another might be added for it. */
  override notifyParentShow(): void {
    super.notifyParentShow();
    this.getTrackers().scrollToItem(this.getSelectedTrackers()[0]);
  }

  getDataModelEditor(): INotifyDataEditor | undefined {
    return this.m_dataModelEditor;
  }

  setDataModelEditor(editor: INotifyDataEditor): void {
    // Who has a thousand vehicles shall not wait for their rows before he makes a rule. A renewed sign-in has brought
    // others, and those of the former can't be ticked any more.
    this.getTrackerList().setManagerName('TrackerManager');
    this.unwatchEditor();
    this.m_dataModelEditor = editor;
    WatchHelper.addWatch('getDayTimeAvailable', editor, this.m_onDayTimeChanged);
    this.fill(editor);
    this.validate();
  }

  fillDataModelEditor(): void {
    const editor = this.m_dataModelEditor!;
    editor.setTrackersImei(this.getSelectedTrackers().map((tracker) => tracker.getImei()));
    editor.setEmailEnabled(this.getCheckBox('email').getSelected());
    editor.setEmailValue(this.getInput('email').getText());
    editor.setSmsEnabled(this.getCheckBox('sms').getSelected());
    editor.setSmsValue(this.getInput('sms').getText());
    editor.setPushEnabled(this.getCheckBox('push').getSelected());
    editor.setCrmEnabled(this.getCheckBox('crm').getSelected());
    editor.setDefaultMessage(editor);
    editor.setMessage(this.getInput('message').getText() || editor.getDefaultMessage());
    if (editor.getDayTimeAvailable()) this.fillDayTime(editor);
  }

  override doValidate(): boolean {
    const isInputValid = (channel: 'email' | 'sms') =>
      !this.isUsed(channel) || this.getInput(channel).getIsValid();
    const isTimeValid =
      !this.isUsed('dayTime') ||
      (this.getDayTimePicker().getIsValid() && !this.findJQ('[data-wrong=true]').length);
    return (
      isInputValid('email') && isInputValid('sms') && isTimeValid && this.getSelectedTrackers().length > 0
    );
  }

  private fill(editor: INotifyDataEditor): void {
    const { app } = appDomain;
    const trackers = app.getTrackerManager().getCollection();
    this.getTrackers().setMultipleSelected(
      editor.getTrackersImei().flatMap((imei) => trackers.getItem(imei) ?? []),
    );
    this.getCheckBox('email').setSelected(editor.getEmailEnabled());
    this.getInput('email').setText(editor.getEmailValue());
    this.getCheckBox('sms').setSelected(editor.getSmsEnabled());
    this.getInput('sms').setText(editor.getSmsValue());
    this.getCheckBox('push').setSelected(editor.getPushEnabled());
    this.getCheckBox('crm').setSelected(editor.getCrmEnabled());
    editor.setDefaultMessage(editor);
    const message = editor.getMessage();
    this.getInput('message').setText(message === editor.getDefaultMessage() ? '' : message);
    this.getCheckBox('dayTime').setSelected(
      editor.getDayTimeAvailable() && Boolean(editor.getDays()?.length),
    );
    const picker = this.getDayTimePicker();
    picker.setFromTime(editor.getStartTime());
    picker.setToTime(editor.getFinishTime());
    picker.setSelectedDays(editor.getDays());
    this.invalidateChannels();
    this.invalidateDayTime();
  }

  private fillDayTime(editor: INotifyDataEditor): void {
    const picker = this.getDayTimePicker();
    const isLimited = this.getCheckBox('dayTime').getSelected();
    // Hours without days limit nothing, and stay as somebody else has left them.
    if (!isLimited && !editor.getDays()) return;
    editor.setStartTime(isLimited ? picker.getFromTime() : null);
    editor.setFinishTime(isLimited ? picker.getToTime() : null);
    editor.setDays(isLimited ? picker.getSelectedDays() : null);
  }

  private onChannelsChanged(): void {
    this.invalidateChannels();
    this.validate();
  }

  /** Offers the ways that at least one of the chosen vehicles has. */
  private invalidateChannels(): void {
    const trackers = this.getSelectedTrackers();
    this.ui('channels')!.setVisible(trackers.length > 0);
    for (const channel of CHANNEL_NAMES) {
      const isAvailable = trackers.some((tracker) => isOffered(channel, tracker));
      this.ui(`${channel}Group`)!.setVisible(isAvailable);
      this.ui(`${channel}UnavailableLabel`)?.setVisible(trackers.length > 0 && !isAvailable);
      this.ui(`${channel}Input`)?.setDisabled(!this.getCheckBox(channel).getSelected());
    }
  }

  private invalidateDayTime(): void {
    const isLimited = this.getCheckBox('dayTime').getSelected();
    this.getDayTimePicker().setVisible(isLimited);
    this.ui('notificationPeriodLabelDescription')!.setVisible(isLimited);
    this.ui('dayTimeGroup')!.setVisible(this.m_dataModelEditor?.getDayTimeAvailable() ?? false);
    this.judgeHours();
  }

  /** The service takes hours that end at midnight, or never, for none at all. */
  private judgeHours(): void {
    const picker = this.getDayTimePicker();
    const [from, to] = [picker.getFromTime(), picker.getToTime()];
    const judge = (id: string, isWrong: boolean) => {
      const $list = picker.findJQ(`#${id} [role=listbox]`).attr('data-wrong', String(isWrong));
      if (!isWrong) $list.attr('aria-invalid', 'false');
    };
    judge('fromTimeList', from === null && to !== null);
    judge('toTimeList', from !== null && !to);
  }

  /** Whether something is offered and switched on. */
  private isUsed(name: Channel | 'dayTime'): boolean {
    return this.ui(`${name}Group`)!.getVisible() && this.getCheckBox(name).getSelected();
  }

  private unwatchEditor(): void {
    WatchHelper.removeWatch('getDayTimeAvailable', this.m_dataModelEditor, this.m_onDayTimeChanged);
  }

  private getSelectedTrackers(): ITracker[] {
    return this.getTrackers().getMultipleSelected() ?? [];
  }

  private getTrackers(): IList<ITracker> {
    return this.getTrackerList().getList();
  }

  private getTrackerList(): ObjectListControl<ITracker> {
    return this.ui<ObjectListControl<ITracker>>('trackerListControl')!;
  }

  private getCheckBox(name: Channel | 'dayTime'): Checkbox {
    return this.ui<Checkbox>(`${name}CheckBox`)!;
  }

  private getInput(name: 'email' | 'sms' | 'message'): TextInput {
    return this.ui<TextInput>(`${name}Input`)!;
  }

  private getDayTimePicker(): DayTimePicker {
    return this.ui<DayTimePicker>('dayTimePicker')!;
  }
}
