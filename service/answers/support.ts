import type { Pages } from '../Context';

const FIRST_ID = 20_301;

export const pages: Pages = {
  'POST accounts/v1_5/sf/SupportRequest.aspx': (context) => {
    const { world } = context;
    const { id } = context.account();
    const { profileId: contract } = context.contract('trackerprofileId');
    const request = { account: id, contract, email: context.text('email'), text: context.text('summary') };
    return { supportrequestid: FIRST_ID + world.supportRequests.push(request) };
  },
};
