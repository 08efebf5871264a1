import { expect, test } from 'vitest';
import { pod } from './aes';
import { crc32Arr, crc32Str } from './crc32';

const toBytes = (text: string) => text.match(/../g)!.map((byte) => Number.parseInt(byte, 16));

test('the first four bytes of a challenge become the answer', () => {
  // Made with another implementation of the cipher, and the subkey of the examples in RFC 4493.
  const challenge = [1, 2, 3, 4, 5, 6];
  pod.encrypt(toBytes('2b7e151628aed2a6abf7158809cf4f3c'), challenge);
  expect(challenge).toEqual([150, 96, 221, 237, 5, 6]);
});

test('the check sum is that of zlib', () => {
  expect([crc32Arr([]), crc32Arr(new TextEncoder().encode('123456789'))]).toEqual([0, 0xcbf43926]);
  expect(crc32Str('1234\u01356789')).toBe(0xcbf43926);
});
