import { Strings } from '#core/resources/Strings';

/** When a trip began or ended. The service does not know it of every trip: then there is nothing to write. */
export const writeTripTime = (time: Date): string =>
  Number.isNaN(time.getTime()) ? '' : Strings.get('DATE_FORMAT_FULL_WITHOUT_SECOND', time);
