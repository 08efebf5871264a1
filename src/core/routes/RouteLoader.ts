import { Deferred, type Outcome } from '#core/base/Deferred';
import { Observable } from '#core/base/Observable';
import type { Request } from '#core/net/hvAjax';
import { hvTrans } from '#core/net/hvTrans';
import { urls } from '#core/net/urls';
import { Format } from '#core/server/Format';
import { OrderStatus } from '#core/server/OrderStatus';
import { Classes } from '#core/system/Classes';
import { getTimeZone } from '#core/utils/calendar';
import type { XmlContentRecord } from '#core/utils/json2xml';
import { type Listed, toList } from '#core/utils/toList';
import { toSeconds } from '#core/utils/toSeconds';
import type { IRoute, RouteEntry } from './IRoute';
import type { IRouteLoader } from './IRouteLoader';
import { RouteStatus } from './RouteStatus';

const { QUEUED, STARTED, DONE, FAILED, DELETED, CANCELED } = OrderStatus;

const PREPARING: readonly OrderStatus[] = [QUEUED, STARTED];
const LOST: readonly OrderStatus[] = [FAILED, DELETED, CANCELED];

/**
 * The order of one route at the routes service, which prepares it, hands it out and then forgets it. Fires
 * "waitingProgress" once the service has accepted the order, and "cancelProgress" when the user no longer wants it.
 */
export class RouteLoader extends Observable implements IRouteLoader {
  static {
    Classes.createClass(RouteLoader, 'core.routes.RouteLoader');
  }

  private readonly m_dfdLoaded = new Deferred<[IRouteLoader], [IRouteLoader]>();
  private m_id?: string;
  private m_orderStatus?: OrderStatus;
  private m_isCanceled = false;

  constructor(
    private readonly m_route: IRoute,
    private readonly m_sessionId: string | undefined,
  ) {
    super();
  }

  getId(): string | undefined {
    return this.m_id;
  }

  getRoute(): IRoute {
    return this.m_route;
  }

  getOrderStatus(): OrderStatus | undefined {
    return this.m_orderStatus;
  }

  start(): Outcome<[IRouteLoader], [IRouteLoader]> {
    this.updateProgress({ orderStatus: QUEUED });
    const params = {
      n: 'route',
      format: Format.JSON,
      timezone_offset: getTimeZone(),
      start_time: toSeconds(this.m_route.getStartInterval()),
      finish_time: toSeconds(this.m_route.getEndInterval()),
      tracker: { imei: this.m_route.getImei() },
    };
    this.ask<{ route?: { rid?: string | number } }>(urls.ROUTES_URL, 'gr_get_route', params)
      .done(({ route }) => {
        if (!route?.rid) return this.updateProgress({ orderStatus: FAILED });
        this.m_id = String(route.rid);
        this.trigger('waitingProgress');
      })
      .fail(() => this.updateProgress({ orderStatus: FAILED }));
    return this.checkLoaded();
  }

  /** Nothing more is heard of the order, whatever comes of it. */
  cancel(): void {
    this.trigger('cancelProgress');
    this.m_isCanceled = true;
    this.m_orderStatus = CANCELED;
    this.m_route.setStatus(RouteStatus.CANCELED);
  }

  checkLoaded(): Outcome<[IRouteLoader], [IRouteLoader]> {
    return this.m_dfdLoaded.promise();
  }

  updateProgress({ orderStatus }: { orderStatus: OrderStatus }): void {
    // Once the route is fetched, only what comes of that counts.
    if (this.m_isCanceled || this.m_orderStatus === DONE || this.m_orderStatus === orderStatus) return;
    this.m_orderStatus = orderStatus;
    if (PREPARING.includes(orderStatus)) this.m_route.setStatus(RouteStatus.GENERATE);
    else if (orderStatus === DONE) this.fetchRoute();
    else if (LOST.includes(orderStatus)) this.settle(RouteStatus.FAILED);
  }

  private fetchRoute(): void {
    const params = { rid: this.m_id };
    this.ask<{ tracker?: Listed<RouteEntry> }>(urls.ROUTES_DOWNLOAD_URL, 'gr_get_file', params)
      .then(({ tracker }) => {
        const [entry] = toList(tracker);
        if (entry && !this.m_isCanceled) this.m_route.loadFromData(entry);
      })
      .done(() => this.settle(RouteStatus.READY))
      .fail(() => this.settle(RouteStatus.FAILED))
      .always(() => {
        if (!this.m_isCanceled) this.ask(urls.ROUTES_URL, 'gr_delete_route', params);
      });
  }

  private settle(status: RouteStatus): void {
    if (this.m_isCanceled) return;
    this.m_route.setStatus(status);
    if (status === RouteStatus.READY) this.m_dfdLoaded.resolve(this);
    else this.m_dfdLoaded.reject(this);
  }

  private ask<Reply>(url: string, method: string, params: XmlContentRecord): Request<Reply> {
    return hvTrans<Reply>(url, method, this.m_sessionId, params);
  }
}
