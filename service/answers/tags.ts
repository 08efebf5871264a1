import type { Context, Pages } from '../Context';
import { Refusal, reject } from '../Refusal';
import { measure } from '../world/sensors';
import { SEARCH_TIME, type Tag } from '../world/tags';
import { writeFlag } from '../xml';

const PAGES = 'accounts/v1_5/sf';

const NO_IGNITION = 100803;

const COMPONENTS = [
  { codename: 'Trailer', name: 'Trailer', prestartcomment: 'Put the tag within five metres of the vehicle.' },
  { codename: 'ToolBox', name: 'Tool box', prestartcomment: '' },
  { codename: 'DriverCard', name: "Driver's card", prestartcomment: '' },
];

export const pages: Pages = {
  [`GET ${PAGES}/LumbraComponents.aspx`]: (context) => {
    context.account();
    return { components: { component: COMPONENTS } };
  },

  [`GET ${PAGES}/LumbraBindingListCreate.aspx`]: (context) => {
    const { tags } = context.world;
    const { imei } = context.vehicle();
    const address = context.text('address');
    const component = context.text('codename');
    if (!/^[\dA-F]{8}$/i.test(address)) reject('no address of a tag');
    if (!COMPONENTS.some(({ codename }) => codename === component)) reject('an unknown codename');
    const id = 9301 + tags.length;
    tags.push({ id, imei, address, component });
    return { lumbrabindingid: id };
  },

  [`GET ${PAGES}/IgnitionCheck.aspx`]: (context) => ({
    ignition: writeFlag(measure(context.vehicle(), context.seconds).isRunning),
  }),

  [`GET ${PAGES}/LumbraDeviceBind.aspx`]: (context) => {
    const tag = findTag(context);
    const { isRunning } = measure(context.world.vehicles[tag.imei], context.seconds);
    if (!isRunning) throw new Refusal(NO_IGNITION, 'The ignition is off.');
    tag.start = context.seconds;
    return {};
  },

  /** No tag whose address begins with 0 is ever in reach. */
  [`GET ${PAGES}/LumbraBindingListStatus.aspx`]: (context) => {
    const { address, start = Number.POSITIVE_INFINITY } = findTag(context);
    const isOver = context.seconds - start >= SEARCH_TIME;
    const isInReach = !address.startsWith('0');
    return {
      lumbrabinding: {
        isfinished: writeFlag(isOver && isInReach),
        isfailed: writeFlag(isOver && !isInReach),
      },
    };
  },
};

function findTag(context: Context): Tag {
  const { vehicles } = context.account();
  const id = context.wholeNumber('id');
  const tag = context.world.tags.find((one) => one.id === id && vehicles.includes(one.imei));
  return tag ?? reject('no binding of this account');
}
