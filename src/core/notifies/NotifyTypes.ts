import { Classes } from '#core/system/Classes';

/** What a rule waits for, in the numbers of the server. */
export class NotifyTypes {
  static {
    Classes.createClass(NotifyTypes, 'core.notifies.NotifyTypes');
  }

  static readonly TYPE_UNDEFINED = 0;
  static readonly TYPE_SPEED = 1;
  static readonly TYPE_ZONE = 2;
  static readonly TYPE_TEMPERATURE = 3;
  static readonly TYPE_STOP = 4;
  static readonly TYPE_POI = 5;
  static readonly TYPE_ALARM = 6;
  static readonly TYPE_SENSOR = 7;
  static readonly TYPE_IDLING = 8;

  static readonly SUB_TYPE_ALL = -1;
  /** Above the value, or coming to the zone or place. */
  static readonly SUB_TYPE_INC = 0;
  /** Below the value, or leaving the zone or place. */
  static readonly SUB_TYPE_DEC = 1;
  static readonly SUB_TYPE_EQ = 2;

  /** Those of which a user can make rules. */
  static getSupportedTypes(): number[] {
    const { TYPE_SPEED, TYPE_ZONE, TYPE_STOP, TYPE_POI, TYPE_IDLING } = NotifyTypes;
    return [TYPE_SPEED, TYPE_ZONE, TYPE_STOP, TYPE_POI, TYPE_IDLING];
  }
}
