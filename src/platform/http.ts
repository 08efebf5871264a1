import { after, cancel, type Timer } from './clock';

const TIMEOUT = 30_000;

interface HttpRequest {
  method: 'GET' | 'POST' | 'PUT';
  url: string;
  body?: string;
  contentType?: string;
  timeout?: number;
}

/** How an exchange ended. Without an answer the status is 0 and the text empty. */
export interface HttpExchange {
  status: number;
  statusText: string;
  text: string;
}

const NO_ANSWER: HttpExchange = { status: 0, statusText: '', text: '' };

/** What may stand before the first element of a text, and what a page begins with: HTML lets it leave out tags. */
const PREFACE = /^(?:\s+|<\?[^>]*>|<!--[\s\S]*?-->)+/;
const PAGE = /^<(?:!doctype\s+html|html|head|title|meta|link|base|style|script|noscript|body)\b/i;

/** A hotspot or a server under maintenance answers any request with a page of its own. */
export const isPage = (text: string): boolean => PAGE.test(text.replace(PREFACE, ''));

/** Passes the bytes of an answer on, and tells of each. */
function follow(reply: Response, onBytes: () => void): Response {
  if (!reply.body) return reply;
  const counter = new TransformStream<Uint8Array, Uint8Array>({
    transform(bytes, controller) {
      onBytes();
      controller.enqueue(bytes);
    },
  });
  const { status, statusText, headers } = reply;
  return new Response(reply.body.pipeThrough(counter), { status, statusText, headers });
}

/** Fetches an address and reads its answer, without cookies; fails when so long nothing comes. */
export async function fetchWithin<T>(
  milliseconds: number,
  url: string,
  init: RequestInit,
  read: (reply: Response) => Promise<T>,
): Promise<T> {
  const controller = new AbortController();
  let timer: Timer | undefined;
  const wait = () => {
    cancel(timer);
    timer = after(milliseconds, () => controller.abort());
  };
  wait();
  try {
    const reply = await fetch(url, { ...init, credentials: 'omit', signal: controller.signal });
    return await read(follow(reply, wait));
  } finally {
    cancel(timer);
  }
}

/** Answers are written in UTF-8. One that is not says so in its header, or at the beginning of its XML. */
function decode(bytes: ArrayBuffer, type: string | null): string {
  const text = new TextDecoder().decode(bytes);
  if (!text.includes('\uFFFD')) return text;
  const [, name = ''] =
    /charset="?([\w-]+)/i.exec(type ?? '') ?? /^<\?xml[^>]*encoding=["']([\w-]+)/i.exec(text) ?? [];
  try {
    return new TextDecoder(name).decode(bytes);
  } catch {
    return text;
  }
}

/** Sends a request and tells how it ended, whatever happens. */
export function send(request: HttpRequest, onEnd: (exchange: HttpExchange) => void): void {
  const { method, url, body, contentType, timeout = TIMEOUT } = request;
  const headers = contentType ? { 'Content-Type': contentType } : undefined;
  const read = async (reply: Response): Promise<HttpExchange> => {
    const { status, statusText } = reply;
    return { status, statusText, text: decode(await reply.arrayBuffer(), reply.headers.get('Content-Type')) };
  };
  fetchWithin(timeout, url, { method, body, headers, cache: 'no-store' }, read)
    .catch(() => NO_ANSWER)
    // A fault of the one who hears of the end is his own: it must not end as another answer.
    .then(onEnd);
}
