import type { HttpExchange } from '#platform/http';

/**
 * The values that a failed request is rejected with. The kinds are "error" (the server said no, with its
 * number), "httpError" (no answer, one with a bad status, or a page where the service's data should be) and
 * "exception" (an answer that can't be read); the server selector has the kind -1 of its own.
 */
export type RequestFailure = [
  response: HttpExchange | undefined,
  kind: string | -1,
  /** The server's error number, the HTTP status (0 without an answer) or the name of the exception. */
  code?: number | string,
  message?: string,
  reply?: unknown,
];
