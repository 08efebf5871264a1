import { Content, type Pages } from '../Context';
import { reject } from '../Refusal';
import { lookUp } from '../world/World';

const CALL_FOR_HELP = '77';
const REQUIRED = ['events/time', 'point/time', 'raw_event', 'received', 'from_log', 'type'].map(
  (name) => `packet/${name}`,
);

/** The receiver of the vehicles' data packets; a client sends one when its user calls for help. */
export const pages: Pages = {
  'POST data/mess': (context) => {
    if (context.text('format') !== 'xml') reject('format is not xml');
    for (const path of REQUIRED) context.element(path);
    if (context.element('packet/events/event/id') !== CALL_FOR_HELP) reject('no call for help');
    if (!lookUp(context.world.vehicles, context.element('packet/uid'))) reject('an unknown uid');
    return new Content('text/plain', 'OK');
  },
};
