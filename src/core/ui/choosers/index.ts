import { consts } from '#core/consts/constants';
import { appDomain } from '#core/system/appDomain';
import { LOCALES_NAMES } from './localesNames';
import { texts } from './texts';

/** Tariff, language and colours to choose, for a product that has a page for them: it loads this module behind its entrance. */

import.meta.glob(['./*.{ts,css,html}', '!./*.test.ts'], { eager: true });
appDomain.strings = { ...texts, ...appDomain.strings };
consts.LOCALES_NAMES ??= LOCALES_NAMES;
consts.STRING_THEMES ??= ['Light', 'Dark'];
