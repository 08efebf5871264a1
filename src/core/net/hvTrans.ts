import { json2xml, type XmlContent, type XmlContentRecord } from '#core/utils/json2xml';
import type { XmlRecord } from '#core/utils/xml2json';
import { hvAjax, type Request, type RequestOptions } from './hvAjax';

/** Calls a method of a service in a transaction, such as "gr_get_route" of the routes service. */
export function hvTrans<Reply = unknown>(
  url: string,
  methodName: string,
  sessionId?: string,
  params?: XmlContent | readonly XmlContent[],
  options?: RequestOptions,
): Request<Reply> {
  const data = json2xml.parse({ r: { sessionid: sessionId, t: { m: { n: methodName, p: params } } } });
  return hvAjax(url, { type: 'POST', dataType: 'json', data, ...options });
}

/** Calls a method that has an address of its own, as those of the sensors service have. */
export function hvTrans2<Reply = unknown>(
  url: string,
  methodName: string,
  sessionId?: string,
  params?: XmlContentRecord,
  options?: RequestOptions,
): Request<Reply> {
  const data = json2xml.parse({ r: { sessionid: sessionId, ...params } });
  return hvAjax(url + methodName, { type: 'POST', dataType: 'json', data, ...options });
}

/** Posts a record as XML, with nothing around it. */
export function hvTransBase<Reply = XmlRecord>(
  url: string,
  params: XmlContentRecord,
  options?: RequestOptions,
): Request<Reply> {
  return hvAjax(url, { type: 'POST', dataTypeXMLRequired: true, data: json2xml.parse(params), ...options });
}
