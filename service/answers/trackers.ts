import type { Pages } from '../Context';

const BLOCKED_BY_USER = 1;

export const trackersPages: Pages = {
  'GET accounts/v1_5/sf/TrackerUpdate.aspx': (context) => {
    const vehicle = context.vehicle();
    const icon = context.wholeNumber('iconid');
    Object.assign(vehicle, { icon, name: context.text('name'), comment: context.text('comment') });
    return {};
  },

  'GET accounts/v1_5/bf/TrackerBlock.aspx': (context) => {
    const vehicle = context.vehicle();
    if (context.flag('isblockedbyuser')) vehicle.blocked |= BLOCKED_BY_USER;
    else vehicle.blocked &= ~BLOCKED_BY_USER;
    return {};
  },
};
