import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { DayUtils } from '#core/utils/DayUtils';
import { toList } from '#core/utils/toList';
import { WithFields } from '#core/utils/WithFields';
import { EMPTY_RULE } from './emptyRule';
import type { INotify, NotifyEntry } from './INotify';
import type { INotifyManager } from './INotifyManager';
import { NotifyEditor } from './NotifyEditor';

interface NotifyOptions {
  type: number | null;
  user: IUser;
  manager: INotifyManager;
}

export class Notify extends WithFields(class {}, EMPTY_RULE, '__set') implements INotify {
  static {
    Classes.createClass(Notify, 'core.notifies.Notify');
  }

  private readonly m_user: IUser;
  private readonly m_manager: INotifyManager;

  constructor({ type, user, manager }: NotifyOptions) {
    super();
    this.m_fields.type = type;
    this.m_user = user;
    this.m_manager = manager;
  }

  getManager(): INotifyManager {
    return this.m_manager;
  }

  createEditor(): NotifyEditor {
    return new NotifyEditor({ dataModel: this, fields: this.m_fields, user: this.m_user });
  }

  /** What the server doesn't name is not set there any more. */
  loadFromData({ id, type, subtype, value, sensor, tracker, event_prop }: NotifyEntry): void {
    const { duration, time_check, day_check, notify } = event_prop || {};
    this.setFields({
      ...EMPTY_RULE,
      id,
      type: toNumber(type),
      subType: toNumber(subtype),
      value: value ? String(value) : null,
      sensor: sensor || null,
      duration: toNumber(duration),
      startTime: time_check ? toMinutes(time_check.start_time) : null,
      finishTime: time_check ? toMinutes(time_check.finish_time) : null,
      days: DayUtils.parseFromFlags(day_check ?? ''),
      trackersImei: toList(tracker).map(({ uid }) => uid),
      ...(notify && {
        emailValue: notify.email || '',
        emailEnabled: isOn(notify.email_enabled),
        smsValue: notify.sms || '',
        smsEnabled: isOn(notify.sms_enabled),
        pushEnabled: isOn(notify.push_enabled),
        crmEnabled: isOn(notify.crm_enabled),
        message: notify.message || '',
      }),
    });
  }
}

const toNumber = (text = ''): number => Number.parseInt(text, 10) || 0;

const toMinutes = (seconds: string): number => Math.floor(toNumber(seconds) / 60);

const isOn = (value = ''): boolean => String(value) === '1';
