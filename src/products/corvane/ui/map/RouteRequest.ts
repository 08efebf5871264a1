import { Strings } from '#core/resources/Strings';
import type { IRoute } from '#core/routes/IRoute';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import { Page } from '#core/ui/common/Page';
import { tellUser } from '#core/ui/common/tellUser';
import { Wait } from '#core/ui/common/Wait';
import type { DateTimePicker } from '#core/ui/pickers/DateTimePicker';
import { DateUtils } from '#core/utils/DateUtils';
import { now } from '#platform/clock';
import type { IMap } from './Map';

/** Lets the user choose two hours of the last days, and has the vehicle's route of that time prepared. */
export class RouteRequest extends Page {
  static {
    Classes.createClass(RouteRequest, 'products.corvane.ui.RouteRequest');
  }

  static readonly TOTAL_DAYS = 30;
  static readonly ROUTE_PERIOD = DateUtils.timeIntervalFromParts({ minutes: 120 });

  protected override m_isPushInHistory = false;
  private m_tracker: ITracker | null = null;
  /** The route for which the user waits here. */
  private readonly m_wait = new Wait(this);
  /** The times of the visit are still to be filled in, which takes a page that stands. */
  private m_isNew = true;

  override onCreated(): void {
    super.onCreated();
    const picker = this.getPicker();
    picker.setMinutesStep(60);
    picker.setTimeAgo(DateUtils.timeIntervalFromParts({ days: RouteRequest.TOTAL_DAYS }));
    picker.on(UIEvents.DATE_TIME_CHANGED, () => this.invalidatePeriod());
    this.ui('nextButton')!.on('vclick', () => this.requestRoute());
  }

  /** The vehicle on whose map the user was. */
  getTracker(): ITracker | null {
    return this.m_tracker ?? appDomain.app.getTracker();
  }

  setTracker(tracker: ITracker | null): void {
    this.m_tracker = tracker;
  }

  protected override beginVisit(): void {
    this.m_isNew = true;
  }

  override postPageTransition(): void {
    if (!this.m_isNew) return;
    this.m_isNew = false;
    const picker = this.getPicker();
    picker.setToDate(new Date(now()));
    picker.setDate(now());
    this.invalidatePeriod();
  }

  private getPicker(): DateTimePicker {
    return this.ui<DateTimePicker>('fromDateTimePicker')!;
  }

  private invalidatePeriod(): void {
    const start = this.getPicker().getDate();
    this.ui('nextButton')!.setDisabled(!start || this.m_wait.getIsOn());
    if (!start) return;
    const end = new Date(start.getTime() + RouteRequest.ROUTE_PERIOD);
    this.jq('routeRequestInfoLabel').text(Strings.get('ROUTE_REQUEST_INFO', start, end));
  }

  private requestRoute(): void {
    const start = this.getPicker().getDate()!.getTime();
    this.findPageContainer()!.getPage<IMap>('mapPage')?.removeRoute();
    const manager = appDomain.app.getHistoryRouteManager();
    const route = manager.createRoute(this.getTracker()!);
    route.shrinkInterval(start, start + RouteRequest.ROUTE_PERIOD);
    this.whenHere(manager.loadRoute(route), this.m_wait)
      .done((loader) => this.showRoute(loader.getRoute()))
      .fail(() => tellUser('ERROR_MESSAGE', 'ERROR'));
  }

  private showRoute(route: IRoute): void {
    this.leadTo<IMap>('mapPage', (map) => map.showRoute(route));
    if (route.getPoints().length) return;
    const [start, end] = [route.getStartInterval(), route.getEndInterval()].map((time) => new Date(time));
    const period = Strings.get('ROUTE_REQUEST_INFO', start, end);
    appDomain.app.getUIManager().alert(Strings.get('NO_DATA'), period);
  }

  override setWaiting(isWaiting: boolean): void {
    super.setWaiting(isWaiting);
    this.invalidatePeriod();
  }
}

export type IRouteRequest = RouteRequest;
