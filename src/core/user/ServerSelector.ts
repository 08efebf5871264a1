import { type Outcome, rejected, resolved } from '#core/base/Deferred';
import { consts } from '#core/consts/constants';
import { accountUrls } from '#core/net/accountUrls';
import type { RequestData } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { LocalStorage } from '#core/storages/LocalStorage';
import { Classes } from '#core/system/Classes';
import { readJson } from '#core/utils/readJson';
import type { XmlRecord } from '#core/utils/xml2json';
import type { HttpExchange } from '#platform/http';
import { settings } from '#platform/settings';
import { ask, type EndPoint, EndPointSearch, pointHosts, type Question } from './EndPointSearch';
import type { LoginReply } from './LoginReply';

const ASK_YOUR_PROVIDER = 500212;
const TOO_MANY_REQUESTS = 600101;

/** Where the address of the service is kept that named the end points. */
const SOURCE_KEY = 'namedBy';

/**
 * Finds the end point that holds an account by asking: the one that answered last time, which it remembers, then
 * those that the server selector service names.
 */
export class ServerSelector {
  static {
    Classes.createClass(ServerSelector, 'core.user.ServerSelector');
  }

  /** Alternatives below this rank, and those after them, are not asked. */
  static readonly MIN_RANK: number = 1;
  static readonly VERSION: string = '1.12';

  /** The latest search of all: there is only one address table to point. */
  private static s_search?: { cancel(): void };

  private m_search?: { cancel(): void };
  private readonly m_storage = LocalStorage.createTaggedStorage('ServerSelector');
  /** By login; that of a recovery, which knows none, by "null". */
  private readonly m_allLoginUrls = this.loadLocal();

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

  /** Ends the search under way. */
  cancel(): void {
    this.m_search?.cancel();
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

  private start<Reply>(question: Question<Reply>): Outcome<[Reply], RequestFailure> {
    ServerSelector.s_search?.cancel();
    const { billingHost, scoringHost, geocodingHost } = accountUrls;
    const account = String(question.login);
    const search = new EndPointSearch(question, ServerSelector.MIN_RANK, this.m_allLoginUrls.get(account));
    ServerSelector.s_search = search;
    this.m_search = search;
    return search
      .start()
      .done(() => this.setCurrentUrl(account, search.endPoint!))
      .fail(() => pointHosts({ crm: billingHost, scoring: scoringHost, geocoding: geocodingHost }));
  }

  /**
   * The end points hold for the service that named them: one that has moved is asked anew. Earlier versions did not
   * tell who it was, and kept their own geocoder with each.
   */
  private loadLocal(): Map<string, EndPoint> {
    if (this.m_storage.getItem(SOURCE_KEY) !== settings.serverSelector) return new Map();
    const stored = readJson<Record<string, EndPoint>>(this.m_storage.getItem(this.getKey()));
    return new Map(Object.entries(stored ?? {}));
  }

  private saveLocal(): void {
    this.m_storage.setItem(SOURCE_KEY, settings.serverSelector);
    this.m_storage.setItem(this.getKey(), JSON.stringify(Object.fromEntries(this.m_allLoginUrls)));
  }

  private getKey(): string {
    return `allLoginUrls${ServerSelector.VERSION}`;
  }
}

/** A server under maintenance may answer with a page of its own, which opens no session. */
function checkSession(
  reply: LoginReply,
  _: 'success',
  response: HttpExchange,
): Outcome<[LoginReply], RequestFailure> {
  return reply.sessionid ? resolved(reply) : rejected(response, 'exception', 'no session');
}

export type IServerSelector = ServerSelector;
