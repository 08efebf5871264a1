import type { Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';

/** Shows that a request comes from someone who knows the operator's key, which itself is never sent. */
export const makeCheckSum = (operatorKey: string, ...fields: (string | number)[]): Outcome<[string]> =>
  fromPromise(hash([operatorKey, ...fields].join(';')));

/** Hardly anybody needs the digest, so it is loaded with its first use. */
async function hash(text: string): Promise<string> {
  const [{ md5 }, { bytesToHex, utf8ToBytes }] = await Promise.all([
    import('@noble/hashes/legacy.js'),
    import('@noble/hashes/utils.js'),
  ]);
  return bytesToHex(md5(utf8ToBytes(text)));
}
