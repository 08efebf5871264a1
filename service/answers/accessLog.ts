/*
 * Answers with one page of an account's visits. They are filtered by their start, both bounds
 * included, then reversed and cut by offset and limit, so the newest come first as long as
 * account.visits is kept in order of time.
 */
import type { Pages } from '../Context';

export const pages: Pages = {
  'GET accounts/v1_5/sf/AccessLog.aspx': (context) => {
    const account = context.account();
    const [start, end] = [context.wholeNumber('starttime'), context.wholeNumber('endtime')];
    const [offset, limit] = [context.wholeNumber('offset'), context.wholeNumber('limit')];
    // filter makes a new array, so reverse leaves account.visits as it was.
    const newestFirst = account.visits
      .filter((visit) => visit.start >= start && visit.start <= end)
      .reverse();
    return {
      accesslogs: newestFirst.slice(offset, offset + limit).map((visit) => ({
        accesslogid: visit.id,
        adminaccess: visit.byAdministrator,
        userid: account.id,
        sessionstarttime: visit.start,
        sessionendtime: visit.end,
        applicationname: visit.application,
        ipaddress: visit.address,
      })),
    };
  },
};
