import type { Pages } from '../Context';
import { reject } from '../Refusal';

const FIRST_ID = 20_301;

export const pages: Pages = {
  'POST accounts/v1_5/sf/SupportRequest.aspx': (context) => {
    const { world } = context;
    const { id, vehicles } = context.account();
    const contract = context.wholeNumber('trackerprofileId');
    if (!vehicles.some((imei) => world.vehicles[imei]!.profileId === contract))
      reject('no trackerprofileId of this account');
    const request = { account: id, contract, email: context.text('email'), text: context.text('summary') };
    return { supportrequestid: FIRST_ID + world.supportRequests.push(request) };
  },
};
