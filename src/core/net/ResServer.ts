import { Deferred, type Outcome } from '#core/base/Deferred';
import { Consts } from '#core/consts/Consts';
import { Classes } from '#core/system/Classes';
import { type XmlRecord, xml2json } from '#core/utils/xml2json';
import type { TransferFailure, UploadOptions } from '#platform/fileTransfer';
import { parseXml } from '#platform/xml';
import { hvFileTransfer } from './hvFileTransfer';
import { urls } from './urls';

export interface UploadReply extends XmlRecord {
  errorcode: string;
  message: string;
}

/**
 * The values that a failed upload is rejected with: the server said no, its reply can't be read, or the file did
 * not get there. The last kind names the address, which holds the session: it belongs in no log.
 */
export type UploadFailure =
  | [kind: 'error', code: number, message: string | undefined, reply: UploadReply]
  | [kind: 'exception', error: unknown, message: string]
  | [failure: { errorcode: number } & TransferFailure];

export type Upload = Outcome<[reply: UploadReply, status: 'success'], UploadFailure>;

/** What goes along in the address, in this order. */
type UploadFields = Record<string, string | number>;

/** Sends files of the phone to the service's pages that take them. */
export class ResServer {
  static {
    Classes.createClass(ResServer, 'core.net.ResServer');
  }

  /** Why a server refuses a file. */
  static readonly ERRORS = { OK: 0, NO_CONTENT: 1, ID_EXISTS: 2, WEB_DAV: 3, NO_ID: 4, DB: 5 };

  static {
    Consts.copyTo(ResServer);
  }

  static imageUpload(uri: string, fields?: UploadFields, options?: UploadOptions, url?: string): Upload {
    return ResServer.fileUpload(uri, fields, { mimeType: 'image/jpeg', ...options }, url);
  }

  static fileUpload(
    uri: string,
    fields: UploadFields = {},
    options?: UploadOptions,
    url = urls.RES_SERVER_URL,
  ): Upload {
    const result = new Deferred<[UploadReply, 'success'], UploadFailure>();
    const pairs = Object.entries(fields).map((pair) => pair.map(encodeURIComponent).join('='));
    hvFileTransfer
      .upload(uri, [url, pairs.join('&')].filter(Boolean).join('?'), options)
      .done(({ response }) => settle(response, result))
      .fail((failure) => result.reject(failure));
    return result.promise();
  }
}

function settle(text: string, result: Deferred<[UploadReply, 'success'], UploadFailure>): void {
  let reply: UploadReply;
  try {
    const document = xml2json.parse(parseXml(text)) as XmlRecord;
    reply = (document.root || document) as UploadReply;
  } catch (error) {
    result.reject('exception', error, (error as Error).message);
    return;
  }
  const code = Number.parseInt(reply.errorcode, 10);
  if (code) result.reject('error', code, reply.message, reply);
  else result.resolve(reply, 'success');
}
