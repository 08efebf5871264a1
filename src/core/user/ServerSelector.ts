import { Deferred, type Outcome, rejected, resolved } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import { accountUrls } from '#core/net/accountUrls';
import { CANCELLED } from '#core/net/cancelled';
import { hvAjax, type Request, type RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { type Listed, toList } from '#core/utils/toList';
import type { XmlRecord } from '#core/utils/xml2json';
import type { HttpExchange } from '#platform/http';
import { settings } from '#platform/settings';
import type { LoginReply } from './LoginReply';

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

/** One way through the end points, from the first that is asked to the one that accepts. */
interface Search<Reply> {
  /** Whose end point is looked for; none when a password is recovered. */
  login: string | null;
  ask: () => Outcome<[Reply, ...unknown[]], RequestFailure>;
  /** How it ends when the end points are not known, and when they have all refused. */
  onNoServers: (failure: RequestFailure) => RequestFailure;
  notFound: RequestFailure;
  /** Refusals that hold whatever the other end points would say. */
  finalCodes: number[];
  /** Whether each server that was asked has refused; a dead one has not. */
  refusals: Map<string, boolean>;
  /** How the last server failed that did not refuse. */
  outage?: RequestFailure;
  result: Deferred<[Reply], RequestFailure>;
}

/** An end point, and the server behind it: some have two addresses. */
type Candidate = [endPoint: EndPoint, server: string];

/** The server that held the account the last time. */
const HOLDER = 'holder';

/** Milliseconds. Silent servers are asked one after another, and the user waits for them all. */
const ANSWER_TIMEOUT = 10_000;

const NO_SERVERS: RequestFailure = [undefined, 'exception', 'no servers'];

const ASK_YOUR_PROVIDER = 500212;
const TOO_MANY_REQUESTS = 600101;

/**
 * Finds the end point that holds an account by asking: the one that answered last time, then those that
 * the server selector service names. The address table points at the one that is asked, so what follows a
 * sign-in goes to the end point that accepted it.
 */
export class ServerSelector {
  static {
    Classes.createClass(ServerSelector, 'core.user.ServerSelector');
  }

  /** Alternatives below this rank, and those after them, are not asked. */
  static readonly MIN_RANK: number = 1;
  static readonly VERSION: string = '1.12';

  /** Who searched last: there is only one address table to point. */
  private static s_latest?: ServerSelector;

  private m_result?: Deferred;
  private readonly m_storage = LocalStorage.createTaggedStorage('ServerSelector');
  private readonly m_allLoginUrls: Map<string, EndPoint>;

  constructor() {
    this.m_allLoginUrls = this.loadLocal();
  }

  getCurrentUrl(login: string): string | undefined {
    return this.m_allLoginUrls.get(login)?.crm;
  }

  setCurrentUrl(login: string, endPoint: EndPoint): void {
    this.m_allLoginUrls.set(login, endPoint);
    this.saveLocal();
  }

  getScoringUrl(login: string): string | undefined {
    return this.m_allLoginUrls.get(login)?.scoring;
  }

  getGeocodeUrl(login: string): string | undefined {
    return this.m_allLoginUrls.get(login)?.geocoding;
  }

  authorize(login?: string, password?: string, sessionId?: string): Outcome<[LoginReply], RequestFailure> {
    if (!login || !(password || sessionId)) {
      return rejected(undefined, -1, 'you have to set login and pass or login and sessionId');
    }
    const identity: RequestData = sessionId ? { sessionid: sessionId } : { login, password };
    const data = { applicationkey: consts.APP_KEY, version: consts.VERSION(), ...identity };
    return this.start<LoginReply>({
      login,
      ask: () => ask<LoginReply>(accountUrls.USER_AUTORIZE_URL, data).then(checkSession),
      onNoServers: (failure) => failure,
      notFound: [undefined, -1, 'server not found'],
      finalCodes: [],
    });
  }

  /** Has the server send the user a key by text message. */
  passwordRecoverStart(phone: string): Outcome<[XmlRecord], RequestFailure> {
    return this.recoverPassword({ smsphone: phone });
  }

  passwordRecoverViaEmailStart(email: string): Outcome<[XmlRecord], RequestFailure> {
    return this.recoverPassword({ email });
  }

  /** Ends the search under way; whatever is answered later changes nothing. */
  cancel(): void {
    this.m_result?.reject(...CANCELLED);
  }

  private recoverPassword(contact: RequestData): Outcome<[XmlRecord], RequestFailure> {
    const data = { applicationkey: consts.APP_KEY, ...contact };
    return this.start<XmlRecord>({
      login: null,
      ask: () => ask(accountUrls.RESTORE_PASSWORD_GET_VALIDATION_KEY_URL, data),
      onNoServers: ([response]) => [undefined, -1, undefined, undefined, response],
      notFound: [undefined, 'error', '500211', 'user'],
      finalCodes: [ASK_YOUR_PROVIDER, TOO_MANY_REQUESTS],
    });
  }

  private start<Reply>(
    options: Omit<Search<Reply>, 'refusals' | 'result'>,
  ): Outcome<[Reply], RequestFailure> {
    ServerSelector.s_latest?.cancel();
    ServerSelector.s_latest = this;
    const search: Search<Reply> = { ...options, refusals: new Map(), result: new Deferred() };
    this.m_result = search.result;
    const { billingHost, scoringHost, geocodingHost } = accountUrls;
    // A session may be open all the while, and goes on where it was.
    search.result.fail(() =>
      pointHosts({ crm: billingHost, scoring: scoringHost, geocoding: geocodingHost }),
    );
    const known = this.m_allLoginUrls.get(String(search.login));
    const server = search.login ? HOLDER : 'known';
    this.askEach(known ? [[known, server]] : [], search, () => this.loadServerSet(search));
    return search.result.promise();
  }

  private askEach<Reply>(
    [candidate, ...others]: Candidate[],
    search: Search<Reply>,
    onSpent: () => void,
  ): void {
    if (!candidate) {
      onSpent();
      return;
    }
    const [endPoint, server] = candidate;
    pointHosts(endPoint);
    const { result, refusals, finalCodes } = search;
    search
      .ask()
      .done((reply) => {
        if (result.state() !== 'pending') return;
        this.setCurrentUrl(String(search.login), endPoint);
        result.resolve(reply);
      })
      .fail((...failure) => {
        if (result.state() !== 'pending') return;
        const [response, kind, code] = failure;
        const isRefusal = kind === 'error';
        refusals.set(server, isRefusal || refusals.get(server) === true);
        if (!isRefusal) search.outage = failure;
        if (finalCodes.includes(Number(code)))
          result.reject(undefined, -1, String(code), undefined, response);
        else this.askEach(others, search, onSpent);
      });
  }

  private loadServerSet<Reply>(search: Search<Reply>): void {
    const { login, result } = search;
    const language = appDomain.app.getLang();
    const hoursFromUtc = -new Date().getTimezoneOffset() / 60;
    const data = { login, tz: hoursFromUtc, appkey: consts.APP_KEY, lang: language, prefix: language };
    const onLoaded = (set: ServerSet) => {
      if (result.state() !== 'pending') return;
      this.askEach(this.listEndPoints(set, String(login)), search, () => giveUp(search));
    };
    ask<ServerSet>(accountUrls.SERVER_SELECTOR_MAIN_URL, data)
      .done(onLoaded)
      .fail(() => {
        ask<ServerSet>(accountUrls.SERVER_SELECTOR_BACKUP_URL, data)
          .done(onLoaded)
          .fail((...failure) => {
            if (search.refusals.get(HOLDER)) giveUp(search);
            else result.reject(...search.onNoServers(failure));
          });
      });
  }

  /** In the order in which they are asked. */
  private listEndPoints(set: ServerSet, login: string): Candidate[] {
    const alternatives = toList(set.alternatives?.alternative);
    const end = alternatives.findIndex(({ rank = '' }) => Number.parseFloat(rank) < ServerSelector.MIN_RANK);
    const named = [set, ...alternatives.slice(0, end < 0 ? undefined : end)];
    const holder = this.getCurrentUrl(login);
    return named.flatMap(({ endpoint: { primary, backup, scoring, geocoding } = {} }, index) => {
      const server = holder && [primary, backup].includes(holder) ? HOLDER : String(index);
      return [primary, backup].flatMap((crm): Candidate[] => {
        if (!crm) return [];
        const ownScoring = scoring || this.getScoringUrl(login);
        const endPoint = { crm, scoring: ownScoring, geocoding: geocoding || settings.geocodingServer };
        return [[endPoint, server]];
      });
    });
  }

  private loadLocal(): Map<string, EndPoint> {
    try {
      const stored = JSON.parse(this.m_storage.getItem(this.getKey()) ?? '{}');
      return new Map(Object.entries(stored));
    } catch {
      return new Map();
    }
  }

  private saveLocal(): void {
    this.m_storage.setItem(this.getKey(), JSON.stringify(Object.fromEntries(this.m_allLoginUrls)));
  }

  private getKey(): string {
    return `allLoginUrls${ServerSelector.VERSION}`;
  }
}

const ask = <Reply = XmlRecord>(url: string, data: RequestData): Request<Reply> =>
  hvAjax<Reply>(url, { data, timeout: ANSWER_TIMEOUT });

/** A server under maintenance may answer with a page of its own, which opens no session. */
function checkSession(
  reply: LoginReply,
  _: 'success',
  response: HttpExchange,
): Outcome<[LoginReply], RequestFailure> {
  return reply.sessionid ? resolved(reply) : rejected(response, 'exception', 'no session');
}

function pointHosts({ crm, scoring = '', geocoding = '' }: EndPoint): void {
  accountUrls.billingHost = crm;
  accountUrls.scoringHost = scoring;
  accountUrls.geocodingHost = geocoding;
  accountUrls.refresh();
}

/** Nobody is refused as long as the server that holds the account may be one of those that gave no answer. */
function giveUp<Reply>({ refusals, outage, notFound, result }: Search<Reply>): void {
  const answers = [...refusals.values()];
  const isRefused = refusals.get(HOLDER) || (answers.length > 0 && answers.every(Boolean));
  result.reject(...(isRefused ? notFound : (outage ?? NO_SERVERS)));
}

export type IServerSelector = ServerSelector;
