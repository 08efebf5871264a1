import { type FormatsOf, Strings } from '#core/resources/Strings';
import { writeNotice } from '#core/ui/notifies/describeNotify';

/** What is said of a rule by its values, in every language. */
declare module '#core/resources/Strings' {
  interface Formats extends FormatsOf<typeof notifyFormats> {}
}

export const notifyFormats = {
  NOTIFY_TYPE_VIEW: (type: number | null): string => Strings.get(`NOTIFY_${type}`),
  OCCUR_MESSAGE: writeNotice,
  TIME_PICKER_TIME: (minutes: number): string => Strings.get('DATE_TIME_PICKER_TIME', minutes),
};
