/** Tells where the phone is. Its user is asked for his consent at the first call. */
export const getGeolocation = (): Geolocation => navigator.geolocation;
