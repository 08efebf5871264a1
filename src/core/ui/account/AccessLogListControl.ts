import type { IAccessLog } from '#core/access/IAccessLog';
import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Label } from '#core/ui/common/Label';
import type { List } from '#core/ui/common/List';
import type { ListRow } from '#core/ui/common/ListRow';
import type { Notice } from '#core/ui/common/more/Notice';
import type { Scroll } from '#core/ui/common/Scroll';

/** The sessions of the last year, the newest first. Older ones follow when their reader comes to the end. */
export class AccessLogListControl extends BaseUIControl {
  static {
    Classes.createClass(AccessLogListControl, 'core.ui.AccessLogListControl');
  }

  static readonly HISTORY_ACCESS_LOG_COUNT = 50;
  static readonly HISTORY_ACCESS_LOG_COUNT_LIMIT = 1000;

  private m_load?: Outcome<[], RequestFailure> = undefined;
  /** How many sessions there were before the last load: one that brings no more has come to the end. */
  private m_lastCount = 0;

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderSession);
    this.getScroll().onScrollEvent('scrollEnd', () => this.loadMoreAtEnd());
    this.ui('retryButton')!.on('vclick', () => this.load());
  }

  /** Loads the newest sessions, which take the place of all others. */
  load(): Outcome<[], RequestFailure> {
    this.m_lastCount = 0;
    // Until they are there, the list shows those of the last visit, but none of another user.
    this.getList().setDataProvider(getSessions(), { sort: newestFirst });
    this.ui('notice')!.setVisible(false);
    // Whoever had scrolled far down would else be at the end at once, which asks for more.
    return this.loadFrom(0).done(() => this.getScroll().scrollTo(0, 0));
  }

  /** Ends the wait for sessions. Answers whether this load was still awaited, and not a later one. */
  endLoad(load = this.m_load): boolean {
    if (!load || load !== this.m_load) return false;
    this.m_load = undefined;
    this.hideSpinner();
    return true;
  }

  private loadMoreAtEnd(): void {
    const scroll = this.getScroll();
    const count = getSessions().getLength();
    const isDone = count >= AccessLogListControl.HISTORY_ACCESS_LOG_COUNT_LIMIT || count === this.m_lastCount;
    if (this.m_load || isDone || scroll.getY() !== scroll.getMaxScrollY()) return;
    this.m_lastCount = count;
    this.loadFrom(count);
  }

  private loadFrom(offset: number): Outcome<[], RequestFailure> {
    const { app } = appDomain;
    this.endLoad();
    this.showSpinner();
    const count = AccessLogListControl.HISTORY_ACCESS_LOG_COUNT;
    const load = app.getAccessLogManager().load(count, offset, offset > 0);
    this.m_load = load;
    return load
      .done(() => {
        if (this.endLoad(load)) this.tellIfEmpty();
      })
      .fail((...failure) => {
        if (!this.endLoad(load)) return;
        this.tellIfEmpty(true);
        app.getUIManager().alertHttpError(...failure);
      });
  }

  private tellIfEmpty(isFailed = false): void {
    if (!getSessions().getLength()) this.ui<Notice>('notice')!.tell(isFailed);
  }

  private getList(): List<IAccessLog> {
    return this.ui<List<IAccessLog>>('list')!;
  }

  private getScroll(): Scroll {
    return this.ui<Scroll>('scroll')!;
  }
}

const getSessions = () => appDomain.app.getAccessLogManager().getAccessLog(appDomain.app.getTracker());

const getStart = (session: IAccessLog): number => session.getSessionStartTime() ?? 0;

const newestFirst = (a: IAccessLog, b: IAccessLog): number => getStart(b) - getStart(a);

function renderSession(session: IAccessLog, $row: JQuery): void {
  const row = $row.iui<ListRow>()!;
  renderTime($row, 'StartSession', session.getSessionStartTime());
  renderTime($row, 'EndSession', session.getSessionEndTime());
  $row.find('#appName').text(session.getApplicationName() ?? '');
  $row.find('#ip').text(session.getIpAddress() ?? '');
  row.ui('impersonator')!.setVisible(Boolean(session.getAdminaccess()));
  row.ui<Label>('impersonatorText')!.setText(`${Strings.get('IMPERSONATOR')}: ${Strings.get('ADMIN')}`);
}

/** A session that has not ended yet has no time for it. */
function renderTime($row: JQuery, id: string, seconds?: number): void {
  const time = seconds ? new Date(seconds * 1000) : undefined;
  $row.find(`#date${id}`).text(time ? Strings.get('DATE_FORMAT', time) : '');
  $row.find(`#time${id}`).text(time ? Strings.get('TIME_FORMAT_SHORT', time) : '');
}

export type IAccessLogListControl = AccessLogListControl;
