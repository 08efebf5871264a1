import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** Shows that a request comes from someone who knows the operator's key, which itself is never sent. */
export const makeCheckSum = (operatorKey: string, ...fields: (string | number)[]): string =>
  bytesToHex(md5(utf8ToBytes([operatorKey, ...fields].join(';'))));
