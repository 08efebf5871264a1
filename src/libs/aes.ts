import { ecb } from '@noble/ciphers/aes.js';

const BLOCK = 16;

/** The tracker's challenge is one block, so that the cipher's plain form is safe here. */
const encryptBlock = (key: Uint8Array, block: Uint8Array): Uint8Array =>
  ecb(key, { disablePadding: true }).encrypt(block);

/** Doubles a block as a number, the first byte the highest, in the field of 2^128 elements. */
const double = (block: Uint8Array): Uint8Array =>
  block.map((byte, index) => {
    const carry = index < BLOCK - 1 ? block[index + 1] >>> 7 : block[0] >>> 7 && 0x87;
    return (byte << 1) ^ carry;
  });

export const pod = {
  /** Writes the answer over the first four bytes of a tracker's access challenge. The key has 16 bytes. */
  encrypt(key: readonly number[], challenge: number[]): void {
    const secret = Uint8Array.from(key);
    const mask = double(double(encryptBlock(secret, new Uint8Array(BLOCK))));
    const block = new Uint8Array(BLOCK);
    for (let index = 0; index < 4; index++) block[index] = (challenge[index] ?? 0) ^ mask[index];
    challenge.splice(0, 4, ...encryptBlock(secret, block).subarray(0, 4));
  },
};
