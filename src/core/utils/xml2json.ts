/** What an XML element holds. Numbers and flags stay the texts that they are. */
export type XmlValue = string | XmlRecord | XmlValue[];

/** The attributes of an element, each under "$" and its name, and its child elements. */
export interface XmlRecord {
  [name: string]: XmlValue;
}

/** An element that stands alone under its name can also be read as a list of one; JSON and loops don't see it. */
function addArrayView(record: XmlRecord): void {
  Object.defineProperty(record, 0, { value: record });
  if (!Object.hasOwn(record, 'length')) Object.defineProperty(record, 'length', { value: 1 });
}

function readText(node: Node): string {
  const sections = Array.from(node.childNodes).filter((child) => child.nodeType === Node.CDATA_SECTION_NODE);
  if (sections.length) return sections.map((section) => section.textContent).join('');
  return (node.textContent ?? '').replace(/\n\r*/g, '').trim();
}

/** Turns a parsed XML document into records. */
export const xml2json = {
  /** With `arrayMap`, a child with siblings is in a list even where it is the only one of its name. */
  parse(document: XMLDocument, arrayMap = false): XmlValue | undefined {
    return document.hasChildNodes() ? xml2json.parseNode(document, arrayMap) : undefined;
  },

  parseNode(node: Element | XMLDocument, arrayMap = false): XmlValue {
    const record: XmlRecord = {};
    for (const { name, value } of node instanceof Element ? node.attributes : []) record[`$${name}`] = value;
    if (!node.hasChildNodes()) return Object.keys(record).length ? record : '';
    if (!node.childElementCount) return readText(node);
    const isListed = arrayMap && node.childNodes.length > 1;
    for (const child of node.children) {
      const value = xml2json.parseNode(child, arrayMap);
      const known = Object.hasOwn(record, child.nodeName) ? record[child.nodeName] : undefined;
      if (known === undefined) record[child.nodeName] = isListed ? [value] : value;
      else if (Array.isArray(known)) known.push(value);
      else record[child.nodeName] = [known, value];
    }
    for (const value of Object.values(record)) {
      if (typeof value === 'object' && !Array.isArray(value)) addArrayView(value);
    }
    return record;
  },
};
