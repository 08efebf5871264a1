import { after, cancel } from './clock';

const TIMEOUT = 30_000;

export interface HttpRequest {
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

/** Fetches an address and reads its answer, without cookies; fails when both take longer than this. */
export async function fetchWithin<T>(
  milliseconds: number,
  url: string,
  init: RequestInit,
  read: (reply: Response) => Promise<T>,
): Promise<T> {
  const controller = new AbortController();
  const timer = after(milliseconds, () => controller.abort());
  try {
    return await read(await fetch(url, { ...init, credentials: 'omit', signal: controller.signal }));
  } finally {
    cancel(timer);
  }
}

/** Sends a request and tells how it ended, whatever happens. */
export function send(request: HttpRequest, onEnd: (exchange: HttpExchange) => void): void {
  const { method, url, body, contentType, timeout = TIMEOUT } = request;
  const headers = contentType ? { 'Content-Type': contentType } : undefined;
  const read = async (reply: Response): Promise<HttpExchange> => {
    const { status, statusText } = reply;
    return { status, statusText, text: await reply.text() };
  };
  fetchWithin(timeout, url, { method, body, headers, cache: 'no-store' }, read)
    .catch(() => NO_ANSWER)
    // A fault of the one who hears of the end is his own: it must not end as another answer.
    .then(onEnd);
}
