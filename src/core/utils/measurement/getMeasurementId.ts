import { appDomain } from '#core/system/appDomain';
import './IMeasurementManager';
import { Types } from './Types';

/** The system of units in which to show values now: the user's choice, metric without one. */
export function getMeasurementId(): string {
  return appDomain.app?.getMeasurementManager?.()?.getSelected()?.getId() ?? Types.SI;
}
