import { expect, test } from 'vitest';
import { parseXml } from '#platform/xml';
import { JsonUtils } from './JsonUtils';
import { json2xml } from './json2xml';
import { type XmlRecord, xml2json } from './xml2json';

const read = (xml: string) => xml2json.parse(parseXml(xml));

test.each([
  [{}, ''],
  [{ a: null, b: undefined, c: '', d: {} }, '<c></c><d>\n</d>'],
  [{ a: { b: 'x?' }, c: [1, 2] }, '<a>\n<b>x&#x3F;</b></a><c>1</c><c>2</c>'],
  [{ a: [{ b: true }, { b: 'a<b & c' }] }, '<a>\n<b>true</b></a><a>\n<b>a&lt;b &amp; c</b></a>'],
])('%j is written as %s', (value, xml) => {
  expect(json2xml.parse(value)).toBe(xml);
});

test.each([
  ['<a/>', ''],
  ['<a x="1"/>', { $x: '1' }],
  ['<a x="1">t</a>', 't'],
  ['<a>  12\n km </a>', '12 km'],
  ['<a>t<!-- note --></a>', 't'],
  ['<a>\n <![CDATA[ <b>\n]]>\n</a>', ' <b>\n'],
  [
    '<a x="1">\n <b>1</b>\n <b/>\n <constructor>2</constructor>\n</a>',
    { $x: '1', b: ['1', ''], constructor: '2' },
  ],
])('%j reads as %j', (xml, value) => {
  expect(read(xml)).toEqual({ a: value });
});

test('an element that stands alone is a list of one too, which does not show in JSON', () => {
  const reply = read('<r><tracker><imei>A</imei></tracker></r>') as { r: { tracker: XmlRecord[] } };
  expect([reply.r.tracker.length, reply.r.tracker[0].imei]).toEqual([1, 'A']);
  expect(JSON.stringify(reply)).toBe('{"r":{"tracker":{"imei":"A"}}}');
});

test('an element with siblings can be wanted as a list always', () => {
  const document = parseXml('<r><one><a>1</a></one><two><a>1</a><b/></two></r>');
  expect(xml2json.parse(document, true)).toEqual({ r: { one: [{ a: '1' }], two: [{ a: ['1'], b: [''] }] } });
});

test('broken XML fails', () => {
  expect(() => read('<a><b></a>')).toThrow();
  expect(() => read('')).toThrow();
});

test.each([
  [{}, 'b', { b: [] }],
  [{ b: '' }, 'b', { b: [] }],
  [{ b: 'x' }, 'b', { b: ['x'] }],
  [{ a: { b: { c: 1 } } }, 'a.b', { a: { b: [{ c: 1 }] } }],
  [{ b: [1, 2] }, 'b', { b: [1, 2] }],
  [{ a: '' }, 'a.b', { a: '' }],
  [{}, 'a.b.c', {}],
])('makeArray of %j at %s', (value, path, expected) => {
  JsonUtils.makeArray(value, path);
  expect(value).toEqual(expected);
});
