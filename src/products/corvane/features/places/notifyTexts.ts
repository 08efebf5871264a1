import { Strings } from '#core/resources/Strings';
import { describeNotify } from '#core/ui/notifies/describeNotify';

/** The words of the rules that no table of a language has. */
export const notifyTexts = {
  NOTIFIES: 'Alerts',
  NOTIFY_NONE:
    'No alerts yet. Make one, and you are told when a vehicle speeds, comes home or stands too long.',
  NOTIFY_CREATING: 'New alert',
  NOTIFY_EDITING: 'Alert',
  NOTIFY_DELETE: 'Delete this alert',
  NOTIFY_DELETE_MESSAGE: 'Delete this alert?',

  // What a rule waits for
  NOTIFY_WHEN: 'When to tell you',
  NOTIFY_TYPE_VIEW: (type: number) => Strings.get(`NOTIFY_${type}`),
  NOTIFY_1: 'Speed',
  NOTIFY_2: 'Zone',
  NOTIFY_3: 'Temperature',
  NOTIFY_4: 'Stop',
  NOTIFY_5: 'Place',
  NOTIFY_6: 'Alarm',
  NOTIFY_7: 'Sensor',
  NOTIFY_8: 'Idling',
  NOTIFY_ST_LABEL_1_0: 'Faster than',
  NOTIFY_ST_LABEL_1_1: 'Slower than',
  NOTIFY_ST_LABEL_2_0: 'Comes to',
  NOTIFY_ST_LABEL_2_1: 'Leaves',
  NOTIFY_ST_LABEL_5_0: 'Comes to',
  NOTIFY_ST_LABEL_5_1: 'Leaves',
  START_OCCUR_AFTER_VALUE: 'Only if it lasts',
  NOTIFY_DURATION_LABEL: 'For at least',
  NOTIFY_IDLING_TIME: 'The engine runs while it stands, for',
  ENTER_IDLING_VALUE_MIN_5: 'At least 5 minutes',

  // The same in a sentence, which is also the notice if the user gives it no words
  OCCUR_MESSAGE: describeNotify,
  NOTIFY_1_0: 'Faster than {value}',
  NOTIFY_1_1: 'Slower than {value}',
  NOTIFY_2_0: 'Comes to {value}',
  NOTIFY_2_1: 'Leaves {value}',
  NOTIFY_3_0: 'Warmer than {value}',
  NOTIFY_3_1: 'Colder than {value}',
  NOTIFY_4_0: 'Stops',
  NOTIFY_5_0: 'Comes to {value}',
  NOTIFY_5_1: 'Leaves {value}',
  NOTIFY_8_0: 'Idles',
  NOTIFY_DURATION: '{condition} for {minutes} min',
  NOTIFY_NOWHERE: 'a place that is gone',

  // Whom it is about, and how the notice goes out
  NOTIFY_CHOOSE_TRACKER: 'Which vehicles',
  NOTIFY_HOW: 'How to tell you',
  HEADER_PUSH: 'On your phone',
  HEADER_EMAIL: 'By e-mail',
  HEADER_MOBILE_PHONE: 'By text message',
  HEADER_CRM: 'Through the control room',
  NOTIFY_EMAIL_LABEL: 'Addresses',
  NOTIFY_EMAIL_HINT: 'Several with a comma between them',
  NOTIFY_SMS_LABEL: 'Number',
  NOTIFY_SMS_PLACEHOLDER: '4915112345678',
  NOTIFY_SMS_HINT: 'With the code of the country, digits only',
  NOTIFY_EMAIL_WARNING: 'The tariff of these vehicles has no e-mails.',
  NOTIFY_SMS_WARNING: 'The tariff of these vehicles has no text messages.',
  HEADER_MESSAGE: 'What to say',
  HEADER_MESSAGE_PLACEHOLDER: 'What has happened',

  // When it holds
  NOTIFICATION_PERIOD: 'Only at some times',
  NOTIFICATION_PERIOD_DESCRIPTION:
    'Choose the days. Without hours, the whole day counts. Hours may end on the next day, but not at 00:00.',
  DAYS: 'Days',
  TIME_FROM: 'From',
  TIME_TO: 'To',
  TIME_PICKER_TIME: (minutes: number) => Strings.get('DATE_TIME_PICKER_TIME', minutes),
  MONDAY: 'Mon',
  TUESDAY: 'Tue',
  WEDNESDAY: 'Wed',
  THURSDAY: 'Thu',
  FRIDAY: 'Fri',
  SATURDAY: 'Sat',
  SUNDAY: 'Sun',
};
