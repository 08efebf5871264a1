import { appDomain } from '#core/system/appDomain';
import type { XmlRecord } from '#core/utils/xml2json';
import { hvAjax, type Request, type RequestData, type RequestOptions } from './hvAjax';

/** Asks the service in the present user's session. */
export function askInSession<Reply = XmlRecord>(
  url: string,
  fields?: RequestData,
  options?: RequestOptions,
): Request<Reply> {
  const data = { sessionid: appDomain.app.getUser().getSessionId(), ...fields };
  return hvAjax<Reply>(url, { data, ...options });
}
