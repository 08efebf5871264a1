import { Deferred, type Outcome } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import { accountUrls } from '#core/net/accountUrls';
import { CANCELLED } from '#core/net/cancelled';
import { hvAjax, type Request, type RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { appDomain } from '#core/system/appDomain';
import { getTimeZone } from '#core/utils/calendar';
import { type Listed, toList } from '#core/utils/toList';
import type { XmlRecord } from '#core/utils/xml2json';
import { settings } from '#platform/settings';

/** A server that holds accounts, with the services that belong to it. */
export interface EndPoint {
  crm: string;
  scoring?: string;
  geocoding?: string;
}

/** An end point as the server selector service names it. */
interface NamedEndPoint {
  primary?: string;
  backup?: string;
  scoring?: string;
  geocoding?: string;
}

interface ServerSet {
  endpoint?: NamedEndPoint;
  alternatives?: { alternative?: Listed<{ rank?: string; endpoint?: NamedEndPoint }> };
}

/** What each end point is asked, until one accepts. */
export interface Question<Reply> {
  /** Whose end point is looked for; none when a password is recovered. */
  login: string | null;
  ask: () => Outcome<[Reply, ...unknown[]], RequestFailure>;
  /** How it ends when the end points are not known, and when they have all refused. */
  onNoServers: (failure: RequestFailure) => RequestFailure;
  notFound: RequestFailure;
  /** Refusals that hold whatever the other end points would say. */
  finalCodes: number[];
}

/** Milliseconds. Silent servers are asked one after another, and the user waits for them all. */
const ANSWER_TIMEOUT = 10_000;

const NO_SERVERS: RequestFailure = [undefined, 'exception', 'no servers'];

/** One way through the end points, from the one that answered last time to the one that accepts. */
export class EndPointSearch<Reply> {
  /** The one that is asked, and at the end the one that has accepted. */
  endPoint?: EndPoint;
  private readonly m_result = new Deferred<[reply: Reply], RequestFailure>();
  /** Whether each server that was asked has refused, by its address; a dead one has not. */
  private readonly m_refusals = new Map<string, boolean>();
  /** How the last server failed that did not refuse. */
  private m_outage?: RequestFailure;

  constructor(
    private readonly m_question: Question<Reply>,
    private readonly m_minRank: number,
    private readonly m_known?: EndPoint,
  ) {}

  start(): Outcome<[reply: Reply], RequestFailure> {
    this.askEach(this.m_known ? [this.m_known] : [], () => this.loadServerSet());
    return this.m_result.promise();
  }

  /** Whatever is answered later changes nothing. */
  cancel(): void {
    this.m_result.reject(...CANCELLED);
  }

  private askEach([endPoint, ...others]: EndPoint[], onSpent: () => void): void {
    if (!endPoint) {
      onSpent();
      return;
    }
    this.endPoint = endPoint;
    pointHosts({ ...endPoint, geocoding: endPoint.geocoding || settings.geocodingServer });
    this.m_question
      .ask()
      .done((reply) => this.m_result.resolve(reply))
      .fail((...failure) => {
        if (!this.isOpen()) return;
        const [response, kind, code] = failure;
        const isRefusal = kind === 'error';
        this.m_refusals.set(endPoint.crm, isRefusal || this.m_refusals.get(endPoint.crm) === true);
        if (!isRefusal) this.m_outage = failure;
        if (this.m_question.finalCodes.includes(Number(code)))
          this.m_result.reject(undefined, -1, String(code), undefined, response);
        else this.askEach(others, onSpent);
      });
  }

  private loadServerSet(): void {
    const { login, onNoServers } = this.m_question;
    const language = appDomain.app.getLang();
    const data = { login, tz: getTimeZone() / 60, appkey: consts.APP_KEY, lang: language, prefix: language };
    const onLoaded = (set: ServerSet) => {
      if (this.isOpen()) this.askEach(this.listEndPoints(set), () => this.giveUp());
    };
    ask<ServerSet>(accountUrls.SERVER_SELECTOR_MAIN_URL, data)
      .done(onLoaded)
      .fail(() => {
        ask<ServerSet>(accountUrls.SERVER_SELECTOR_BACKUP_URL, data)
          .done(onLoaded)
          .fail((...failure) => {
            if (this.hasHolderRefused()) this.giveUp();
            else this.m_result.reject(...onNoServers(failure));
          });
      });
  }

  /** In the order in which they are asked. */
  private listEndPoints(set: ServerSet): EndPoint[] {
    const alternatives = toList(set.alternatives?.alternative);
    const end = alternatives.findIndex(({ rank = '' }) => Number.parseFloat(rank) < this.m_minRank);
    const named = [set, ...alternatives.slice(0, end < 0 ? undefined : end)];
    return named.flatMap(({ endpoint: { primary, backup, scoring, geocoding } = {} }) =>
      [primary, backup].flatMap((crm) =>
        crm ? [{ crm, scoring: scoring || this.m_known?.scoring, geocoding }] : [],
      ),
    );
  }

  /** Its backup may be behind, and not know a new password yet: only its own word counts. */
  private hasHolderRefused(): boolean {
    const { login } = this.m_question;
    return login !== null && this.m_refusals.get(this.m_known?.crm ?? '') === true;
  }

  /** Nobody is refused as long as the server that holds the account may be one of those that gave no answer. */
  private giveUp(): void {
    const answers = [...this.m_refusals.values()];
    const isRefused = this.hasHolderRefused() || (answers.length > 0 && answers.every(Boolean));
    this.m_result.reject(...(isRefused ? this.m_question.notFound : (this.m_outage ?? NO_SERVERS)));
  }

  private isOpen(): boolean {
    return this.m_result.state() === 'pending';
  }
}

export const ask = <Reply = XmlRecord>(url: string, data: RequestData): Request<Reply> =>
  hvAjax<Reply>(url, { data, timeout: ANSWER_TIMEOUT });

/** The address table points at the end point that is asked, so what follows a sign-in goes to the one that accepted it. */
export function pointHosts({ crm, scoring = '', geocoding = '' }: EndPoint): void {
  accountUrls.billingHost = crm;
  accountUrls.scoringHost = scoring;
  accountUrls.geocodingHost = geocoding;
  accountUrls.refresh();
}
