import { HVMath } from '#core/math/HVMath';
import { getMeasurementId } from '#core/utils/measurement/getMeasurementId';
import { Strings } from './Strings';
import { fill } from './templates';

/** Exactly so many decimals. */
const toFixed = (value: number, digits: number): string => HVMath.round(value, digits).toFixed(digits);

const toMiles = (kilometres: number): number => HVMath.iround(HVMath.kmToMile(kilometres));

/** Kilometres of a distance in metres, cut to whole tens of metres. */
const cutToKilometres = (metres: number): number => Math.trunc(metres / 10) / 100;

/** Writes a value in the units in use, or in those of a certain system; there is no text for an unknown one. */
const bySystem =
  (formats: Record<string, (value: number) => string>) =>
  (value: number | undefined, system = getMeasurementId()): string | undefined =>
    Number.isFinite(Number(value)) ? formats[system]?.(Number(value)) : Strings.get('NO_DATA');

export const formatMetres = (metres: number): string =>
  fill('KM_TEMPLATE', { dist: cutToKilometres(metres) });

export const formatWholeKilometres = (kilometres: number): string =>
  fill('KM_TEMPLATE', { dist: HVMath.round(kilometres) });

export const formatDistance = bySystem({
  SI: formatMetres,
  US: (metres) => fill('MILE_TEMPLATE', { dist: toMiles(cutToKilometres(metres)) }),
});

export const formatMileage = bySystem({
  SI: (kilometres) => fill('KM_TEMPLATE', { dist: toFixed(kilometres, 2) }),
  US: (kilometres) => fill('MILE_TEMPLATE', { dist: toMiles(kilometres) }),
});

export const formatSpeed = bySystem({
  SI: (speed) => fill('KM_H_TEMPLATE', { speed: toFixed(speed, 1) }),
  US: (speed) => fill('MILE_H_TEMPLATE', { speed: toMiles(speed) }),
});

/** A thousandth of a second: what multiplying a decimal fraction of a degree may lose. */
const ANGLE_TOLERANCE = 0.001;

export function formatAngle(angle: number): string {
  const seconds = Math.floor(Math.abs(angle) * 3600 + ANGLE_TOLERANCE);
  return fill('ANGLE_TEMPLATE', {
    degrees: `${angle < 0 ? '-' : ''}${Math.floor(seconds / 3600)}`,
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
  });
}

export const formatCoordinate = (angle: number, suffix: string): string =>
  fill('GEO_COORD_TEMPLATE', { angle: formatAngle(angle), suffix });

/** A coordinate with the letter of its half of the globe; on the line between them there is none. */
const coordinateFormat =
  (negativeId: string, positiveId: string) =>
  (degrees: number): string => {
    const suffix = degrees && Strings.get(degrees < 0 ? negativeId : positiveId);
    return formatCoordinate(Math.abs(degrees), suffix || '');
  };

export const formatLatitude = coordinateFormat('GEO_SUFFIX_S', 'GEO_SUFFIX_N');

export const formatLongitude = coordinateFormat('GEO_SUFFIX_W', 'GEO_SUFFIX_E');
