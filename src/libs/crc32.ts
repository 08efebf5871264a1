const TABLE = Uint32Array.from({ length: 256 }, (_, byte) => {
  let rest = byte;
  for (let bit = 0; bit < 8; bit++) rest = rest & 1 ? (rest >>> 1) ^ 0xedb88320 : rest >>> 1;
  return rest;
});

/** The check sum that zlib and Ethernet use. */
export function crc32Arr(bytes: Iterable<number>): number {
  let crc = 0xffffffff;
  for (const byte of bytes) crc = TABLE[(crc ^ byte) & 0xff] ^ (crc >>> 8);
  return ~crc >>> 0;
}

/** The same over the low byte of each of a text's character codes. */
export const crc32Str = (text: string): number =>
  crc32Arr(Array.from({ length: text.length }, (_, index) => text.charCodeAt(index)));
