import { appDomain } from '#core/system/appDomain';
import { strings as british } from '../en_GB/strings';
import type { LocaleTable } from '../en_US/strings';

/** The British texts, and what the Irish say in other words. */
const strings: LocaleTable = {
  ...british,
  ServiceMaintenance: 'Next Maintenance (old)',
  ServiceMaintenanceTime: 'Next Maintenance (hrs)',
};

appDomain.strings_en_ie = strings;
