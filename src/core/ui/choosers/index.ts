import { consts } from '#core/consts/constants';
import { appDomain } from '#core/system/appDomain';
import { addSkins } from '#core/ui/common/addSkins';
import { LOCALES_NAMES } from './localesNames';
import { texts } from './texts';

/** Tariff, language and colours to choose, for a product that has a page for them: it loads this module behind its entrance. */

import.meta.glob(['./*.{ts,css}', '!./*.test.ts'], { eager: true });
addSkins(import.meta.glob<string>('./*.html', { query: '?raw', import: 'default', eager: true }));
appDomain.strings = { ...texts, ...appDomain.strings };
consts.LOCALES_NAMES ??= LOCALES_NAMES;
consts.STRING_THEMES ??= ['Light', 'Dark'];
