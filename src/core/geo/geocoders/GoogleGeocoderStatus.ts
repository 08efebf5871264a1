/** How the Google geocoding service answers a look-up. */
export const GoogleGeocoderStatus = {
  ZERO_RESULTS: 0,
  OK: 1,
  OVER_QUERY_LIMIT: 2,
  REQUEST_DENIED: 3,
  INVALID_REQUEST: 4,
} as const;
