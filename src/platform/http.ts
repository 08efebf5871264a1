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

/** Sends a request without cookies and tells how it ended, whatever happens. */
export function send(request: HttpRequest, onEnd: (exchange: HttpExchange) => void): void {
  const { method, url, body, contentType, timeout = TIMEOUT } = request;
  const controller = new AbortController();
  const timer = after(timeout, () => controller.abort());
  const exchange = async (): Promise<HttpExchange> => {
    try {
      const reply = await fetch(url, {
        method,
        body,
        headers: contentType ? { 'Content-Type': contentType } : undefined,
        credentials: 'omit',
        cache: 'no-store',
        signal: controller.signal,
      });
      return { status: reply.status, statusText: reply.statusText, text: await reply.text() };
    } catch {
      return NO_ANSWER;
    } finally {
      cancel(timer);
    }
  };
  // A fault of the one who hears of the end is his own: it must not end as another answer.
  exchange().then(onEnd);
}
