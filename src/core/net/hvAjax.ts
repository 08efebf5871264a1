import { Deferred, type Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { System } from '#core/system/System';
import { withoutNulls } from '#core/utils/withoutNulls';
import { type XmlRecord, xml2json } from '#core/utils/xml2json';
import { elapsed } from '#platform/clock';
import { type HttpExchange, isPage, send } from '#platform/http';
import { parseXml } from '#platform/xml';
import { CANCELLED } from './cancelled';
import type { RequestFailure } from './RequestFailure';

export type RequestData = Record<string, string | number | boolean | null | undefined>;

export interface RequestOptions {
  /** GET when it is not given. */
  type?: 'GET' | 'POST' | 'PUT';
  /** The parameters, or the whole body as a text. */
  data?: RequestData | string;
  /** The form of the reply; XML when it is not given. */
  dataType?: 'xml' | 'json' | 'text';
  /** Sends the request as it is, without the parameters that every other one carries. */
  keepClear?: boolean;
  /** Asks for XML in so many words. */
  dataTypeXMLRequired?: boolean;
  contentType?: string;
  /** How long to wait for the answer, in milliseconds, where the usual time is too long. */
  timeout?: number;
}

/** What `hvAjax` gives: the reply, or why there is none. */
export type Request<Reply> = Outcome<
  [reply: Reply, status: 'success', response: HttpExchange],
  RequestFailure
>;

/** What any reply may hold beside its own members. */
interface CommonReply {
  servertime?: string | number;
  errorcode?: string | number;
  error?: string | number;
  message?: string;
}

const FORM = 'application/x-www-form-urlencoded; charset=UTF-8';

/** Sends a request to the service and reads its reply: `hvAjax<Answer>(urls.X, { data: { … } })`. */
export function hvAjax<Reply = XmlRecord>(url: string, options: RequestOptions = {}): Request<Reply> {
  const { type = 'GET', dataType = 'xml', contentType = FORM, timeout } = options;
  const { query, data } = options.keepClear
    ? { query: {}, data: options.data }
    : addCommonParameters(options);
  const result = new Deferred<[Reply, 'success', HttpExchange], RequestFailure>();
  const session = getSession();
  const asked = elapsed();
  const onEnd = (exchange: HttpExchange) => {
    const outcome = evaluate<Reply>(exchange, dataType, asked);
    if ('reply' in outcome) result.resolve(outcome.reply, 'success', exchange);
    else result.reject(...(isLeftBehind(session) ? CANCELLED : outcome.failure));
  };
  const address = join(url, encode(query));
  if (type === 'GET') send({ method: type, url: join(address, encode(data)), timeout }, onEnd);
  else send({ method: type, url: address, body: encode(data), contentType, timeout }, onEnd);
  return result.promise();
}

/**
 * The user's locale, a number that keeps caches from answering, and the form of the reply. In a post the
 * last two stand in the address, and so does the wish for XML in any request.
 */
function addCommonParameters({ type, data, dataType = 'xml', dataTypeXMLRequired }: RequestOptions): {
  query: RequestData;
  data: RequestOptions['data'];
} {
  const isPost = type === 'POST';
  const dummy = { dummy: Math.random() };
  const json = dataType === 'json' && { o: 'json' };
  const xml = dataType === 'xml' && dataTypeXMLRequired && { o: 'xml' };
  const query = isPost ? { ...dummy, ...json, ...xml } : { ...xml };
  if (typeof data === 'string') return { query, data };
  const locale = appDomain.app.getLocale();
  return { query, data: { ...data, locale, ...(!isPost && { ...dummy, ...json }) } };
}

function encode(data: RequestOptions['data'] = ''): string {
  if (typeof data === 'string') return data;
  return new URLSearchParams(
    Object.entries(data).map(([name, value]) => [name, String(value ?? '')]),
  ).toString();
}

function join(url: string, query: string): string {
  if (!query) return url;
  return `${url}${url.includes('?') ? '&' : '?'}${query}`;
}

interface Session {
  id?: string;
  login?: string;
}

function getSession(): Session {
  const user = appDomain.app.getUser();
  return { id: user?.getSessionId(), login: user?.getLogin() };
}

/**
 * What a session left behind when it ended is nobody's failure. But who was signed in again meanwhile still waits
 * for what he asked, and has to hear that it reached nobody.
 */
function isLeftBehind({ id, login }: Session): boolean {
  const present = getSession();
  if (!id || id === present.id) return false;
  return !present.id || login !== present.login;
}

type Evaluation<Reply> = { reply: Reply } | { failure: RequestFailure };

function evaluate<Reply>(
  exchange: HttpExchange,
  dataType: RequestOptions['dataType'],
  asked: number,
): Evaluation<Reply> {
  const { status, statusText, text } = exchange;
  const isAnswered = status >= 200 && status <= 299 && !isPage(text);
  if (!isAnswered) return { failure: [exchange, 'httpError', status, statusText] };
  let reply: Reply & CommonReply;
  try {
    reply = read(text, dataType) as Reply & CommonReply;
  } catch (error) {
    const { name, message } = error as Error;
    return { failure: [exchange, 'exception', name, message] };
  }
  const serverTime = toNumber(reply.servertime);
  if (serverTime) System.setServerTime(serverTime * 1000, asked);
  const code = toNumber(reply.errorcode || reply.error);
  return code ? { failure: [exchange, 'error', code, reply.message, reply] } : { reply };
}

/**
 * The reply without its wrapping. Some pages of the service answer in XML whatever they are asked for. Fails
 * for one that is broken or says nothing.
 */
function read(text: string, dataType: RequestOptions['dataType']): unknown {
  if (dataType === 'text') return text;
  const isJson = dataType === 'json' && !text.trimStart().startsWith('<');
  const reply = isJson ? withoutNulls(JSON.parse(text)) : xml2json.parse(parseXml(text));
  return reply.root || reply.result || reply;
}

/** A text that does not begin with a number is none, and no failure either. */
const toNumber = (value: unknown): number => Number.parseInt(String(value), 10) || 0;
