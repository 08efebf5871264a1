import type { Pages } from '../Context';
import { reject } from '../Refusal';

/** A phone is registered for push notifications as long as its session lives. */
export const pages: Pages = {
  'POST accounts/v1_5/sf/mobileappsession.aspx': (context) => {
    context.checkApplicationKey();
    context.session().push = {
      platform: context.text('platform'),
      device: context.text('uid'),
      registration: context.text('regID'),
    };
    return {};
  },

  'GET accounts/v1_5/sf/mobileappsessiondelete.aspx': (context) => {
    context.checkApplicationKey();
    context.text('platform');
    const session = context.session();
    if (session.push?.registration !== context.text('regID')) reject('no regID of this session');
    delete session.push;
    return {};
  },
};
