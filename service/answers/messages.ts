import type { Context, Pages } from '../Context';
import { findMessages, type Message } from '../world/messages';
import { type Data, writeFlag } from '../xml';

/** A client marks one message as read, several, or all of a vehicle's. */
export const pages: Pages = {
  'GET accounts/v1_5/sf/NotificationsGet.aspx': (context) => {
    const { isread = '', changedfrom = '0', laststart = '', lastend = '' } = context.asked.fields;
    const wanted = findOwn(context)
      .filter(
        ({ isRead, changed }) => (!isread || isread === String(isRead)) && changed >= Number(changedfrom),
      )
      .reverse();
    const page = laststart ? wanted.slice(Number(laststart), Number(lastend) + 1) : wanted;
    return {
      notifications: { count: page.length, notification: page.map(writeEntry) },
      ts: context.now,
    };
  },

  'GET accounts/v1_5/sf/NotificationRead.aspx': (context) => {
    const { notificationid, notifications = notificationid } = context.asked.fields;
    const ids = notifications?.split(',');
    for (const message of findOwn(context)) {
      if (message.isRead || (ids && !ids.includes(String(message.id)))) continue;
      message.isRead = true;
      message.changed = context.now;
    }
    return {};
  },
};

function findOwn(context: Context): Message[] {
  const { imei } = context.vehicle();
  return findMessages(context.world, imei, context.seconds, context.session().visit.start);
}

const writeEntry = ({ id, time, title, text, priority, isRead, event }: Message): Data => ({
  id,
  time,
  title: encode(title),
  text: encode(text),
  priority,
  isread: writeFlag(isRead),
  info: { eventtype: event.type, eventcodename: event.codeName },
});

/** Markup travels with entities of its own. */
const encode = (markup: string): string =>
  markup.replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('/', '&frasl;');
