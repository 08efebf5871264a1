import { Strings } from '#core/resources/Strings';
import { writeNotice } from '#core/ui/notifies/describeNotify';

/** What is said of a rule by its values, in every language. */
export const notifyFormats = {
  NOTIFY_TYPE_VIEW: (type: number) => Strings.get(`NOTIFY_${type}`),
  OCCUR_MESSAGE: writeNotice,
  TIME_PICKER_TIME: (minutes: number) => Strings.get('DATE_TIME_PICKER_TIME', minutes),
};
