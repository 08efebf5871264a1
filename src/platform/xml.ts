/** Reads an XML text; fails for one that is broken. */
export function parseXml(text: string): XMLDocument {
  const document = new DOMParser().parseFromString(text, 'application/xml');
  if (document.querySelector('parsererror')) throw new SyntaxError('Not an XML document');
  return document;
}
