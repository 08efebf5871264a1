import type { Outcome } from '#core/base/Deferred';
import { hvTrans } from '#core/net/hvTrans';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { Classes } from '#core/system/Classes';
import { RecordManager } from '#core/user/RecordManager';
import { type Listed, toList } from '#core/utils/toList';
import type { INotify, NotifyEntry } from './INotify';
import type { INotifyManager } from './INotifyManager';
import { Notify } from './Notify';

export class NotifyManager extends RecordManager<INotify, NotifyEntry> implements INotifyManager {
  static {
    Classes.createClass(NotifyManager, 'core.notifies.NotifyManager');
  }

  protected override m_autoLoad = false;

  createNotify(type: number | null): INotify {
    return new Notify({ type, user: this.m_user, manager: this });
  }

  addNotify(notify: INotify): void {
    this.onSaved(notify);
  }

  deleteNotify(notify: INotify): Outcome<[], RequestFailure> {
    const id = notify.getId();
    const request = hvTrans(urls.NOTIFIES_URL, 'event_delete', this.m_user.getSessionId(), { id });
    return this.whileDeleting(request, id);
  }

  protected requestEntries(): Outcome<[NotifyEntry[]], RequestFailure> {
    const session = this.m_user.getSessionId();
    const request = hvTrans<{ event?: Listed<NotifyEntry> }>(urls.NOTIFIES_URL, 'events_get', session);
    return request.then(({ event }) => toList(event));
  }

  protected createFromEntry(): INotify {
    return this.createNotify(null);
  }
}
