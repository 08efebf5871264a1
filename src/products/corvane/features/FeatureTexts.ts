import type { Translated } from '#core/resources/Strings';
import type { notifyTexts as notifies } from './places/notifyTexts';
import type { texts as places } from './places/texts';
import type { texts as r7 } from './r7/texts';
import type { texts as records } from './records/texts';
import type { texts as selfTracking } from './selfTracking/texts';

type EnglishTexts = typeof places & typeof notifies & typeof r7 & typeof records & typeof selfTracking;

/** The words of all features in another language, as far as somebody has translated them: English has the rest. */
export type FeatureTexts = Partial<Translated<EnglishTexts>>;
