type Numeric = string | number;

/** A point in a reply of the routes service. */
export interface RoutePointEntry {
  state?: Numeric;
  alarm?: Numeric;
  pt?: {
    time?: { gps_time?: Numeric };
    gps?: {
      lon?: Numeric;
      lat?: Numeric;
      speed?: Numeric;
      angle?: Numeric;
      alt?: Numeric;
      sat?: Numeric;
      numhalvernonass?: Numeric;
      admGps?: Numeric;
      admGlonass?: Numeric;
      admQuality?: Numeric;
    };
    sensor?: { sensor_temp?: Numeric };
  };
}

/** A point in a trip of the account services. */
export interface TripPositionEntry {
  alarm?: Numeric;
  gps_time?: Numeric;
  lon?: Numeric;
  lat?: Numeric;
  speed?: Numeric;
  angle?: Numeric;
  altitude?: Numeric;
  sat?: Numeric;
  numhalvernonass?: Numeric;
}

/** One position that a tracker has reported. Numbers that the server leaves out are NaN. */
export interface IRoutePoint {
  /** One of the alarm states of `RoutePointState`. */
  alarmState: number;
  /** In seconds since 1970. */
  gpsTime: number;
  /** One of the point states of `RoutePointState`. */
  state: number;
  satsGps: number;
  satsGlonass: number;
  lat: number;
  lng: number;
  /** In km/h. */
  speed: number;
  angle: number;
  temperature?: Numeric;
  /** Where the present stop or parking began, if it was not here. */
  startStatePoint?: IRoutePoint;
  /** All satellites. */
  getSats(): number;
  loadFromData(entry: RoutePointEntry, lastPoint?: IRoutePoint): void;
}
