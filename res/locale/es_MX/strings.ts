import { appDomain } from '#core/system/appDomain';
import '../es_XL/strings';

/** Mexico reads what the rest of Latin America reads. */
appDomain.strings_es_mx = appDomain.strings_es_xl;
