import { reject } from './Refusal';

export type Value = string | number | boolean | Value[] | Data;

/** Named values; a list stands for an element that repeats. Members that are not set are left out. */
export type Data = { [name: string]: Value | undefined };

/** As the data servers write a list: one that stands alone is none, and nothing stands for none at all. */
export const asOneOrMany = (items: Data[]): Value | undefined => (items.length > 1 ? items : items[0]);

/** As the account servers write a flag. */
export const writeFlag = (isOn: boolean): string => (isOn ? 'True' : 'False');

const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const NOT_XML = 'not the XML of a request';
const ENTITIES = new Map(Object.entries({ amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" }));

export function escapeMarkup(text: string): string {
  return text.replace(/[&<>"]/g, (sign) => ESCAPES[sign]);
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

/** An element's text, or its children by name; a list for a name that repeats. */
export type Tree = { [name: string]: string | Tree | (string | Tree)[] };

/** Reads the XML that clients post, which has elements and text only. Fails for anything else. */
export function readXml(xml: string): Tree {
  const root: Tree = {};
  const open: { name: string; tree: Tree }[] = [{ name: '', tree: root }];
  const tags = /([^<>]*)<(\/?)([\w.-]+)>/y;
  let isInnermost = false;
  do {
    const [, text = '', closing, name = ''] = tags.exec(xml) ?? reject(NOT_XML);
    if (!(closing && isInnermost) && text.trim()) reject(NOT_XML);
    if (!closing) open.push({ name, tree: {} });
    else {
      const { name: opened, tree } = open.pop()!;
      const parent = open.at(-1)?.tree;
      if (opened !== name || !parent) return reject(NOT_XML);
      add(parent, name, isInnermost ? unescapeXml(text) : tree);
    }
    isInnermost = !closing;
  } while (open.length > 1);
  if (xml.slice(tags.lastIndex).trim()) reject(NOT_XML);
  return root;
}

function add(tree: Tree, name: string, child: string | Tree): void {
  if (!Object.hasOwn(tree, name)) tree[name] = child;
  else tree[name] = [tree[name], child].flat() as (string | Tree)[];
}

/** The texts of the innermost elements at a path, such as "tracker/imei". */
export function findTexts(tree: Tree, path: string): string[] {
  let found: (string | Tree)[] = [tree];
  for (const name of path.split('/')) {
    found = found.flatMap<string | Tree>((one) =>
      typeof one === 'object' && Object.hasOwn(one, name) ? one[name] : [],
    );
  }
  return found.filter((one) => typeof one === 'string');
}

function unescapeXml(text: string): string {
  return text.replace(/&(?:#x([\da-f]+);|(\w+);)?/gi, (_, code: string | undefined, name: string) =>
    code ? String.fromCodePoint(Number.parseInt(code, 16)) : (ENTITIES.get(name) ?? reject(NOT_XML)),
  );
}
