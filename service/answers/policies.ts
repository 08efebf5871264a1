import { type Pages, writePage } from '../Context';
import { escapeMarkup } from '../xml';

const PAGE = 'v1_5/sf/privacypolicy.aspx';

/** A vehicle's contract has policies of its own; without one named, the account's are meant. */
export const pages: Pages = {
  'GET accounts/v1_5/sf/policies.aspx': (context) => {
    const account = context.account();
    if (context.has('imei')) context.vehicle();
    return {
      policies: context.world.policies.map(({ name }, index) => ({
        name,
        url: `${context.origin}/accounts/${account.endPoint}/${PAGE}#${index}`,
      })),
    };
  },

  'GET accounts/v1_5/sf/ContractUpdate.aspx': (context) => {
    const account = context.account();
    const policyAccepted = context.flag('policyAccepted');
    const owner = context.has('contractid') ? context.contract() : account;
    owner.policyAccepted = policyAccepted;
    return {};
  },

  [`GET accounts/${PAGE}`]: ({ world }) => {
    const sections = world.policies.map(
      ({ name, text }, index) => `<h2 id="${index}">${escapeMarkup(name)}</h2><p>${escapeMarkup(text)}</p>`,
    );
    return writePage('Privacy', sections.join(''));
  },
};
