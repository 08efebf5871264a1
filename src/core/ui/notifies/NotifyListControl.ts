import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { INotify } from '#core/notifies/INotify';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import type { Notice } from '#core/ui/common/Notice';
import { tellLoadFailure } from '#core/ui/common/tellFailure';
import { Wait } from '#core/ui/common/Wait';
import { describeNotify } from './describeNotify';
import { getNotifyIcon, whenPlacesAreNamed } from './notifyKinds';

/** The user's rules. What a tap on one does is up to the page. */
export class NotifyListControl extends BaseUIControl {
  static {
    Classes.createClass(NotifyListControl, 'core.ui.notifies.NotifyListControl');
  }

  private readonly m_wait = new Wait(this);

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderRule);
    this.getList().addItemsWatch(['getMessage']);
    this.ui('retryButton')!.on('vclick', () => this.load());
  }

  /** Until they are there, the list shows those of the last visit. */
  load(): Outcome<[], RequestFailure> {
    const manager = appDomain.app.getNotifyManager!();
    const rules = manager.getCollection();
    const notice = this.ui<Notice>('notice')!;
    const request = manager.load();
    this.getList().setDataProvider(rules);
    notice.setVisible(false);
    const load = this.m_wait
      .follow(request)
      .done(() => {
        whenPlacesAreNamed(() => this.getList().invalidateData());
        if (!rules.getLength()) notice.tell();
      })
      .fail((...failure) => {
        if (!rules.getLength()) notice.tell(failure);
      });
    tellLoadFailure(this, load);
    return request;
  }

  getList(): List<INotify> {
    return this.ui<List<INotify>>('list')!;
  }
}

function renderRule(rule: INotify, $row: JQuery): void {
  const trackers = appDomain.app.getTrackerManager().getCollection();
  const names = rule.getTrackersImei().map((imei) => trackers.getItem(imei)?.getName() ?? imei);
  const condition = describeNotify(rule);
  const message = rule.getMessage() || condition;
  $row.find('#icon').attr('class', getNotifyIcon(rule.getType()));
  $row.find('#name').text(message);
  $row.find('#condition').text(message === condition ? '' : condition);
  $row.find('#trackers').text(names.join(', '));
}

export type INotifyListControl = NotifyListControl;
