import { GoogleGeocoderStatus } from './GoogleGeocoderStatus';

/** How the service's own geocoding server answers a look-up: with the same codes. */
export const OstrelGeocoderStatus = GoogleGeocoderStatus;
