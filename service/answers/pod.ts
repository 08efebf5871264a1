import { Content, type Pages } from '../Context';
import { reject } from '../Refusal';
import { lookUp } from '../world/World';

/** A frame of a tracker: its IMEI, the time and the bytes. */
const PACKET = /^(\d+|null);\d+;([\da-f]{2})+$/;

/** The servers that phones talk to in the place of trackers, or about themselves. */
export const pages: Pages = {
  'POST pod/vusk_pod/': ({ asked }) => {
    const lines = asked.body.split(/\r?\n/).filter(Boolean);
    if (!lines.length) reject('an empty log');
    for (const line of lines) if (!PACKET.test(line) && !isRecord(line)) reject(`an unknown line: ${line}`);
    return new Content('text/plain', 'OK');
  },

  'GET pod/packet/': (context) => {
    const frame = context.text('data');
    if (!/^([\da-f]{2})+$/.test(frame)) reject('data is no frame');
    if (!lookUp(context.world.vehicles, context.text('imei'))) reject('an unknown imei');
    return {};
  },

  // The number of frames stands in the address without a name.
  'GET pod/vusk_pod2/commands/check/:': (context) => {
    const [, imei] = context.asked.path.split(':');
    const frames = lookUp(context.world.vehicles, imei)?.waitingFrames ?? [];
    return new Content('application/json', JSON.stringify(frames.slice(0, context.wholeNumber(''))));
  },

  /** A phone tells what became of a frame, which no longer waits then. */
  'PUT pod/vusk_pod2/commands/:': (context) => {
    const id = Number(context.asked.path.split(':')[1]);
    context.flag('command[sent]');
    context.flag('command[replied]');
    const holder = Object.values(context.world.vehicles).find(({ waitingFrames = [] }) =>
      waitingFrames.some((frame) => frame.id === id),
    );
    if (!holder) return reject('an unknown command');
    holder.waitingFrames = holder.waitingFrames!.filter((frame) => frame.id !== id);
    return {};
  },
};

function isRecord(line: string): boolean {
  try {
    return typeof JSON.parse(line) === 'object';
  } catch {
    return false;
  }
}
