import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import { setTimeout as delay } from 'node:timers/promises';
import { type Asked, Content, type Context } from './Context';
import { reject } from './Refusal';
import { type Data, findTexts, readXml, type Tree, writeXml } from './xml';

const FORM = 'application/x-www-form-urlencoded';

export async function readRequest(request: IncomingMessage, origin: string): Promise<Asked> {
  const address = parseAddress(origin + request.url);
  const body = await text(request);
  // Clients post their XML and JSON under the name of a form as well.
  const isXml = body.startsWith('<');
  const isForm = !isXml && !body.startsWith('{') && request.headers['content-type']?.startsWith(FORM);
  const transaction = readTransaction(isXml ? readXml(body) : {});
  const form = isForm ? Object.fromEntries(new URLSearchParams(body)) : {};
  return {
    method: request.method ?? '',
    path: transaction.method ? `${address.path.replace(/\/$/, '')}/${transaction.method}` : address.path,
    fields: { ...Object.fromEntries(address.query), ...form, ...transaction.fields },
    body: isForm ? '' : body,
    xml: transaction.parameters,
    from: request.socket.remoteAddress?.replace('::ffff:', '') ?? '',
  };
}

/** Opens the envelope of a transaction, which may name its method. Any other XML stays as it is. */
function readTransaction(xml: Tree): { method: string; fields: Record<string, string>; parameters: Tree } {
  const envelope = xml.r;
  if (typeof envelope !== 'object') return { method: '', fields: {}, parameters: xml };
  const [method = ''] = findTexts(xml, 'r/t/m/n');
  const { sessionid, ...flat } = envelope as Tree;
  const inner = (((envelope as Tree).t as Tree | undefined)?.m as Tree | undefined)?.p;
  const parameters = method ? ((inner as Tree) ?? {}) : flat;
  const texts = Object.entries({ sessionid, ...parameters }).filter(([, value]) => typeof value === 'string');
  return { method, fields: Object.fromEntries(texts) as Record<string, string>, parameters };
}

function parseAddress(text: string): { path: string; query: URLSearchParams } {
  try {
    const { pathname, searchParams } = new URL(text);
    return { path: decodeURIComponent(pathname.slice(1)), query: searchParams };
  } catch {
    return reject('not an address');
  }
}

/** A reply of the service, in the form that the client asked for. */
export function writeReply({ isJson, seconds }: Context, data: Data): Content {
  const reply = { errorcode: 0, servertime: seconds, ...data };
  if (isJson) return new Content('application/json', JSON.stringify(reply));
  return new Content(
    'text/xml; charset=utf-8',
    `<?xml version="1.0" encoding="utf-8"?><root>${writeXml(reply)}</root>`,
  );
}

export function send(response: ServerResponse, { type, body, status }: Content): void {
  response.writeHead(status, { 'Content-Type': type }).end(body);
}

const PARTS = 4;

/** Sends an answer as a poor connection does. */
export async function drip(
  response: ServerResponse,
  { type, body, status }: Content,
  pause: number,
): Promise<void> {
  response.writeHead(status, { 'Content-Type': type });
  const bytes = Buffer.from(body);
  const size = Math.ceil(bytes.length / PARTS);
  for (let start = 0; start < bytes.length; start += size) {
    await delay(pause);
    response.write(bytes.subarray(start, start + size));
  }
  response.end();
}

/** Breaks the connection within the answer: a browser asks again, unseen, when it breaks before. */
export function cutOff(response: ServerResponse): void {
  response.writeHead(200, { 'Content-Length': 1000 });
  response.write('<', () => response.destroy());
}

/** The answer to a browser that asks whether a page from elsewhere may send its request: as README.md wants it. */
export function allowRequest(response: ServerResponse): void {
  const allowed = { 'Access-Control-Allow-Headers': 'Content-Type', 'Access-Control-Allow-Methods': 'PUT' };
  response.writeHead(204, allowed).end();
}
