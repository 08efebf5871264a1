import { type Outcome, resolved, when } from '#core/base/Deferred';
import { accountUrls } from '#core/net/accountUrls';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { IUser } from '#core/user/IUser';
import type { ITracker } from './ITracker';
import type { ITrackerEditor } from './ITrackerEditor';
import { TrackerBlockedStatus } from './TrackerBlockedStatus';

interface TrackerEditorOptions {
  tracker: ITracker;
  user: IUser;
}

/** Holds what the user changes of a tracker until the server has accepted it. */
export class TrackerEditor implements ITrackerEditor {
  static {
    Classes.createClass(TrackerEditor, 'core.trackers.TrackerEditor');
  }

  private readonly m_tracker: ITracker;
  private readonly m_user: IUser;
  private m_iconId: string | number | undefined;
  private m_iconColor: string | undefined;
  private m_name: string;
  private m_comment: string | undefined;
  private m_blockedStatus: number;

  constructor({ tracker, user }: TrackerEditorOptions) {
    this.m_tracker = tracker;
    this.m_user = user;
    this.m_iconId = tracker.getIconId();
    this.m_iconColor = tracker.getIconColor();
    this.m_name = tracker.getName();
    this.m_comment = tracker.getComment();
    this.m_blockedStatus = tracker.getBlockedStatus();
  }

  getTracker(): ITracker {
    return this.m_tracker;
  }

  getIconId(): string | number | undefined {
    return this.m_iconId;
  }

  setIconId(iconId: string | number | undefined): void {
    this.m_iconId = iconId;
  }

  getIconColor(): string | undefined {
    return this.m_iconColor;
  }

  setIconColor(color: string | undefined): void {
    this.m_iconColor = color;
  }

  getName(): string {
    return this.m_name;
  }

  setName(name: string): void {
    this.m_name = name;
  }

  getComment(): string | undefined {
    return this.m_comment;
  }

  setComment(comment: string | undefined): void {
    this.m_comment = comment;
  }

  getBlockedStatus(): number {
    return this.m_blockedStatus;
  }

  setBlockedStatus(status: number): void {
    this.m_blockedStatus = status;
  }

  commit(): Outcome<[]> {
    return when(this.save(), this.saveBlockedStatus()).then(() => undefined);
  }

  save(): Outcome<[], RequestFailure> {
    const tracker = this.m_tracker;
    const [iconId, name, comment] = [this.m_iconId, this.m_name, this.m_comment];
    const isSame =
      iconId === tracker.getIconId() && name === tracker.getName() && comment === tracker.getComment();
    if (isSame) return resolved();
    const fields = { iconid: iconId || 0, name, comment: comment || 'Empty' };
    return this.send(accountUrls.TRACKER_UPDATE_URL, fields, () => {
      tracker.__setIconId(iconId);
      tracker.__setName(name);
      tracker.__setComment(comment);
    });
  }

  saveBlockedStatus(): Outcome<[], RequestFailure> {
    const status = this.m_blockedStatus;
    if (status === this.m_tracker.getBlockedStatus()) return resolved();
    const fields = { isblockedbyuser: status === TrackerBlockedStatus.USER };
    return this.send(accountUrls.TRACKER_BLOCK_URL, fields, () => this.m_tracker.__setBlockedStatus(status));
  }

  release(): void {}

  private send(
    url: string,
    fields: Record<string, string | number | boolean>,
    onAccepted: () => void,
  ): Outcome<[], RequestFailure> {
    const data = { sessionid: this.m_user.getSessionId(), imei: this.m_tracker.getImei(), ...fields };
    return hvAjax(url, { data }).then(onAccepted);
  }
}
