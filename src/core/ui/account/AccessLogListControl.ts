import type { IAccessLog } from '#core/access/IAccessLog';
import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import type { ListRow } from '#core/ui/common/ListRow';
import { PagedListControl } from '#core/ui/common/more/PagedListControl';
import { isTrue } from '#core/utils/isTrue';

/** The sessions of the last year, the newest first. */
export class AccessLogListControl extends PagedListControl<IAccessLog> {
  static {
    Classes.createClass(AccessLogListControl, 'core.ui.AccessLogListControl');
  }

  static readonly HISTORY_ACCESS_LOG_COUNT = 50;
  static readonly HISTORY_ACCESS_LOG_COUNT_LIMIT = 1000;

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderSession);
  }

  protected override getItems(): IHashTableCollection<IAccessLog> {
    return appDomain.app.getAccessLogManager().getAccessLog(appDomain.app.getTracker());
  }

  protected override getTime(session: IAccessLog): number {
    return session.getSessionStartTime() ?? 0;
  }

  protected override getCounts(): { count: number; limit: number } {
    return {
      count: AccessLogListControl.HISTORY_ACCESS_LOG_COUNT,
      limit: AccessLogListControl.HISTORY_ACCESS_LOG_COUNT_LIMIT,
    };
  }

  protected override request(offset: number, count: number): Outcome<[], RequestFailure> {
    return appDomain.app.getAccessLogManager().load(count, offset, offset > 0);
  }
}

function renderSession(session: IAccessLog, $row: JQuery): void {
  const row = $row.iui<ListRow>()!;
  renderTime($row, 'StartSession', session.getSessionStartTime());
  renderTime($row, 'EndSession', session.getSessionEndTime());
  $row.find('#appName').text(session.getApplicationName() ?? '');
  $row.find('#ip').text(session.getIpAddress() ?? '');
  row.ui('impersonator')!.setVisible(isTrue(session.getAdminaccess()));
  row.ui<Label>('impersonatorText')!.setText(`${Strings.get('IMPERSONATOR')}: ${Strings.get('ADMIN')}`);
}

/** A session that has not ended yet has no time for it. */
function renderTime($row: JQuery, id: string, seconds?: number): void {
  const time = seconds ? new Date(seconds * 1000) : undefined;
  $row.find(`#date${id}`).text(time ? Strings.get('DATE_FORMAT', time) : '');
  $row.find(`#time${id}`).text(time ? Strings.get('TIME_FORMAT_SHORT', time) : '');
}

export type IAccessLogListControl = AccessLogListControl;
