import { type Outcome, resolved } from '#core/base/Deferred';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { readNewId } from '#core/net/readNewId';
import { urls } from '#core/net/urls';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import { BaseEditor } from '#core/utils/BaseEditor';
import { getTimeZone } from '#core/utils/calendar';
import { DayUtils } from '#core/utils/DayUtils';
import type { XmlContentRecord } from '#core/utils/json2xml';
import { WithFields } from '#core/utils/WithFields';
import { EMPTY_RULE } from './emptyRule';
import type { INotify, NotifyFields } from './INotify';
import type { INotifyEditor } from './INotifyEditor';
import { NotifyTypes } from './NotifyTypes';

interface NotifyEditorOptions {
  dataModel: INotify;
  fields: NotifyFields;
  user: IUser;
}

/** Holds what the user says in a rule until the server has taken it. */
export class NotifyEditor extends WithFields(BaseEditor<string>, EMPTY_RULE, 'set') implements INotifyEditor {
  static {
    Classes.createClass(NotifyEditor, 'core.notifies.NotifyEditor');
  }

  private readonly m_dataModel: INotify;
  private readonly m_user: IUser;
  private readonly m_isCreating: boolean;
  private m_defaultMessage = '';

  constructor({ dataModel, fields, user }: NotifyEditorOptions) {
    super();
    this.m_dataModel = dataModel;
    this.m_user = user;
    this.m_fields = { ...fields, trackersImei: [...fields.trackersImei] };
    this.m_isCreating = !fields.id;
    WatchHelper.addWatch<INotifyEditor>('getType', this, () => this.__setDayTimeAvailable());
  }

  getDataModel(): INotify {
    return this.m_dataModel;
  }

  getIsCreating(): boolean {
    return this.m_isCreating;
  }

  getDayTimeAvailable(): boolean {
    return true;
  }

  /** Runs whenever the answer above may be another one, so that it can be watched. */
  __setDayTimeAvailable(): void {}

  getDefaultMessage(): string {
    return this.m_defaultMessage;
  }

  setDefaultMessage(editor: INotifyEditor): void {
    this.m_defaultMessage = Strings.get('OCCUR_MESSAGE', editor);
  }

  /** Resolves with the rule's id. */
  save(): Outcome<[string], RequestFailure> {
    const params: XmlContentRecord = {};
    this.fillParams(params);
    const method = this.m_isCreating ? 'event_create' : 'event_update';
    const request = hvTrans<{ event?: { id?: string } }>(
      urls.NOTIFIES_URL,
      method,
      this.m_user.getSessionId(),
      params,
    );
    return request.then(({ event }) => (this.m_isCreating ? readNewId(event) : resolved(this.getId())));
  }

  fillParams(params: XmlContentRecord): void {
    const { type, subType, value, sensor, trackersImei } = this.m_fields;
    const condition = {
      type,
      subtype: subType,
      value: value ?? '0',
      sensor: type === NotifyTypes.TYPE_SENSOR ? sensor : undefined,
    };
    Object.assign(params, this.m_isCreating ? condition : { id: this.getId() }, {
      blk: { uid: trackersImei },
      event_prop: this.getProperties(),
    });
  }

  /** The editor can go on after a save, successful or not. */
  override release(): void {}

  protected doCommit(): Outcome<[string], RequestFailure> {
    return this.save();
  }

  protected override onCommitted(id: string): void {
    this.setId(id);
    const { type, subType, value, sensor, ...others } = this.m_fields;
    // The server has no way to change these of a rule that stands.
    const condition = this.m_isCreating && { type, subType, value, sensor };
    this.m_dataModel.setFields({ ...others, ...condition, trackersImei: [...others.trackersImei] });
    this.m_dataModel.getManager().addNotify(this.m_dataModel);
  }

  private getProperties(): XmlContentRecord {
    const { duration, startTime, finishTime, days } = this.m_fields;
    return {
      notify: this.getChannels(),
      duration,
      time_offset: getTimeZone(),
      time_check: finishTime
        ? { start_time: (startTime ?? 0) * 60, finish_time: finishTime * 60 }
        : undefined,
      day_check: days?.length ? DayUtils.toFlags(days) : undefined,
    };
  }

  private getChannels(): XmlContentRecord {
    const { emailEnabled, emailValue, smsEnabled, smsValue, message, pushEnabled, crmEnabled } =
      this.m_fields;
    return {
      email_enabled: Number(emailEnabled),
      email: emailValue,
      sms_enabled: Number(smsEnabled),
      sms: smsValue,
      message,
      push: pushEnabled ? 1 : '',
      push_enabled: Number(pushEnabled),
      crm: Number(crmEnabled),
      crm_enabled: Number(crmEnabled),
    };
  }
}
