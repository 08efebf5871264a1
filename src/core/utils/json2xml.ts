import { Utils } from './Utils';

/** What can be written as an element. */
export type XmlContent = string | number | boolean | XmlContentRecord;

/** Named elements: a list repeats its element, a member that is not set is left out. */
export interface XmlContentRecord {
  [name: string]: XmlContent | readonly XmlContent[] | null | undefined;
}

/** Writes records as XML. */
export const json2xml = {
  parse: (value: XmlContent): string => json2xml.objToXML(value, -1),

  /** Below the top level, which is -1, a record begins on a new line. */
  objToXML(value: XmlContent, depth: number): string {
    if (typeof value !== 'object') return Utils.escapeXml(String(value));
    const elements = Object.entries(value).flatMap(([name, member]) =>
      [member ?? []].flat().map((item) => `<${name}>${json2xml.objToXML(item, depth + 1)}</${name}>`),
    );
    return (depth < 0 ? '' : '\n') + elements.join('');
  },
};
