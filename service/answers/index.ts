import type { Pages } from '../Context';
import { accessLogPages } from './accessLog';
import { accountPages } from './account';
import { passwordRecoveryPages } from './passwordRecovery';
import { policiesPages } from './policies';
import { pushPages } from './push';
import { ratesPages } from './rates';
import { roadHelpPages } from './roadHelp';
import { serverSelectionPages } from './serverSelection';
import { settingsPages } from './settings';
import { signInPages } from './signIn';
import { trackersPages } from './trackers';

/** Every page of the service. A new topic is a file beside this one and a line here. */
export const pages: Pages = {
  ...settingsPages,
  ...serverSelectionPages,
  ...signInPages,
  ...passwordRecoveryPages,
  ...accountPages,
  ...accessLogPages,
  ...policiesPages,
  ...ratesPages,
  ...trackersPages,
  ...pushPages,
  ...roadHelpPages,
};
