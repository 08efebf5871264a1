import { Content, type Pages } from '../Context';
import { reject } from '../Refusal';

/** A frame of a tracker: its IMEI, the time and the bytes. */
const PACKET = /^(\d+|null);\d+;([\da-f]{2})+$/;

/** The servers that take what phones collect: packets of trackers in reach, and what they measure themselves. */
export const pages: Pages = {
  'POST pod/vusk_pod/': ({ asked }) => {
    const lines = asked.body.split(/\r?\n/).filter(Boolean);
    if (!lines.length) reject('an empty log');
    for (const line of lines) if (!PACKET.test(line) && !isRecord(line)) reject(`an unknown line: ${line}`);
    return new Content('text/plain', 'OK');
  },
};

function isRecord(line: string): boolean {
  try {
    return typeof JSON.parse(line) === 'object';
  } catch {
    return false;
  }
}
