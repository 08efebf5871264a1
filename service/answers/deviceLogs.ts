import { Content, type Pages } from '../Context';
import { reject } from '../Refusal';

/** A packet of a unit that a phone has reached over Bluetooth: its IMEI, the time in seconds, and the bytes. */
const PACKET = /^\w+;\d+;(?:[\da-f]{2})+$/;

function isEvent(line: string): boolean {
  try {
    return typeof JSON.parse(line) === 'object';
  } catch {
    return false;
  }
}

/** Takes the logs that phones write: packets of units, and events that they have felt themselves. */
export const pages: Pages = {
  'POST pod/vusk_pod/': ({ asked }) => {
    const lines = asked.body.split(/\r?\n/).filter(Boolean);
    if (!lines.length) reject('an empty log');
    const broken = lines.find((line) => !PACKET.test(line) && !isEvent(line));
    if (broken) reject(`neither a packet nor an event: ${broken}`);
    return new Content('text/plain', 'OK');
  },
};
