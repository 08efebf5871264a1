/*
 * Lists the events of one vehicle between two times. The end is capped at the present, so a later
 * dateend does not ask for events still to come.
 */
import type { Pages } from '../Context';
import { eventsOf } from '../world/events';

export const pages: Pages = {
  'GET accounts/v1_5/af/EventsGet.aspx': (context) => {
    const until = Math.min(context.wholeNumber('dateend'), context.seconds);
    const events = eventsOf(context.vehicle(), context.wholeNumber('datestart'), until);
    // The time of an event doubles as its positionid; without a place, all three position fields
    // are left out.
    return {
      events: {
        event: events.map(({ time, type, codeName, name, place }) => ({
          name,
          time,
          eventtypeid: type,
          codename: codeName,
          ...(place && { positionid: time, longitude: place.lng, latitude: place.lat }),
        })),
      },
    };
  },
};
