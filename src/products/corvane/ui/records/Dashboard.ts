import type { Outcome } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import type { PageMove } from '#core/ui/common/IPage';
import type { List } from '#core/ui/common/List';
import { Page } from '#core/ui/common/Page';
import { showText } from '#core/ui/common/showText';
import { DASHBOARD_ROWS, type DashboardRow } from './dashboardRows';

/** The ways to the records of the selected vehicle. While it is shown, it tells what waits for the user there. */
export class Dashboard extends Page {
  static {
    Classes.createClass(Dashboard, 'products.corvane.ui.Dashboard');
  }

  protected override m_isBackAllow = false;

  private readonly m_news = new Map<DashboardRow, string>();
  /** Each ends the news of one row. */
  private m_stops: (() => void)[] = [];

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((row, $row) => this.renderRow(row, $row));
    list.setDataProvider(DASHBOARD_ROWS);
    list.onChosen(({ pageId }) => this.goToPage(pageId));
  }

  protected override getTopic(): unknown {
    return appDomain.app.getTracker();
  }

  override doActivate(move: PageMove): Outcome {
    const tracker = appDomain.app.getTracker()!;
    this.follow(tracker);
    return super.doActivate(move);
  }

  override doDeactivate(): void {
    for (const stop of this.m_stops.splice(0)) stop();
  }

  /** Behind it may lie reviews that are done. */
  override onBackRefused(): void {
    this.returnTo('mainMenuPage');
  }

  override onTrackerChanged(tracker: ITracker | null): void {
    this.doDeactivate();
    if (tracker) this.follow(tracker);
  }

  private follow(tracker: ITracker): void {
    const tellOf = (row: DashboardRow) => (news?: string) => {
      if (news) this.m_news.set(row, news);
      else this.m_news.delete(row);
      this.getList().invalidateData([row]);
    };
    this.m_stops = DASHBOARD_ROWS.flatMap((row) => row.follow?.(tracker, tellOf(row)) ?? []);
  }

  private renderRow(row: DashboardRow, $row: JQuery): void {
    $row.find('#icon').attr('class', `halvern-ListRow-Icon icon ${row.icon}`);
    $row.find('#name').text(Strings.get(row.textId));
    showText($row.find('#news'), this.m_news.get(row));
  }

  private getList(): List<DashboardRow> {
    return this.ui<List<DashboardRow>>('list')!;
  }
}
