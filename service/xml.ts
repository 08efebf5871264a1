import { reject } from './Refusal';

export type Value = string | number | boolean | Value[] | Data;

/** Named values; a list stands for an element that repeats. Members that are not set are left out. */
export type Data = { [name: string]: Value | undefined };

const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const NOT_XML = 'not the XML of a request';
const ENTITIES = new Map(Object.entries({ amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" }));

export function escapeMarkup(text: string): string {
  return text.replace(/[&<>"]/g, (sign) => ESCAPES[sign]!);
}

export function writeXml(data: Data): string {
  return Object.entries(data)
    .flatMap(([name, value]) =>
      (Array.isArray(value) ? value : [value]).map((item) => writeElement(name, item)),
    )
    .join('');
}

function writeElement(name: string, value: Value | undefined): string {
  if (value === undefined) return '';
  const content = typeof value === 'object' ? writeXml(value as Data) : escapeMarkup(String(value));
  return `<${name}>${content}</${name}>`;
}

/**
 * Reads the XML that the client posts, which has elements and text only: the text of each innermost
 * element with its path ("r/t/m/n"), in document order. Fails for anything else.
 */
export function readXml(xml: string): [path: string, text: string][] {
  const found: [string, string][] = [];
  const open: string[] = [];
  const tags = /([^<>]*)<(\/?)([\w.-]+)>/y;
  let isInnermost = false;
  do {
    const [, text = '', closing, name = ''] = tags.exec(xml) ?? reject(NOT_XML);
    if (closing && isInnermost) found.push([open.join('/'), unescapeXml(text)]);
    else if (text.trim()) reject(NOT_XML);
    if (!closing) open.push(name);
    else if (open.pop() !== name) reject(NOT_XML);
    isInnermost = !closing;
  } while (open.length);
  if (xml.slice(tags.lastIndex).trim()) reject(NOT_XML);
  return found;
}

function unescapeXml(text: string): string {
  return text.replace(/&(?:#x([\da-f]+);|(\w+);)?/gi, (_, code: string | undefined, name: string) =>
    code ? String.fromCodePoint(Number.parseInt(code, 16)) : (ENTITIES.get(name) ?? reject(NOT_XML)),
  );
}
