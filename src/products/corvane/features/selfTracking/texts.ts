/** The words of this feature that no table of a language has. */
export const texts = {
  'ACC EVENTS': 'ACC EVENTS',
  DRIVING_STYLE: 'DRIVING STYLE',
  DRIVING_STYLE_ROW: 'Phone: driving style',
  ACC_EVENTS_ROW: 'Phone: driving events',
  SELF_TRACKER_ROW: 'This phone',
  MEASURED_BY_PHONE: 'Measured by this phone',
  EDIT_BUTTON: 'EDIT',

  // What the phone measures
  SENSOR_ACCELEROMETER: 'Acc',
  SENSOR_LINEAR_ACC: 'L.Acc',
  SENSOR_AO_ACC: 'AO.Acc',
  SENSOR_ORIENTATION: 'Orient',
  SENSOR_POSITION: 'Position',
  SENSOR_COMPASS: 'Compass',
  SENSOR_FREQUENCY: 'freq',
  SENSOR_TIME: 'time',
  SENSOR_STATE: 'State',
  SENSOR_LATITUDE: 'lat',
  SENSOR_LONGITUDE: 'lng',
  SENSOR_SPEED: 'speed',
  SENSOR_ACCURACY: 'accur',
  ACC_FREQUENCY: 'Acc Frequency(ms)',
  COMPASS_FREQUENCY: 'Compass Frequency(ms)',
  SENSORS_MISSING: 'This phone or its browser has no: {names}.',
  SENSORS_REFUSED: 'The browser keeps to itself how the phone moves until you allow it to tell.',
  ALLOW_SENSORS: 'Allow',
  SENSORS_DENIED:
    'The browser refuses. Allow the motion sensors for this page in its settings, or close the browser and open it again.',

  // From when on something is an event
  ACC_INTERVAL_OF_AVERAGING_OF_ACC: 'Interval of Averaging of Acceleration',
  ACC_CAPTURE_TIME: 'Capture Time(ms)',
  ACC_COOLDOWN: 'Cooldown(ms)',
  ACC_INTERVAL_OF_AVERAGING: 'Interval of Averaging',
  ACC_AVERAGING_WINDOW: 'Averaging window (ms)',
  ACC_EVENTS_COOLDOWN: 'Events cooldown (ms)',

  // A trip
  MOVEMENT_FILTER: 'Movement:',
  PHONE_PICKED_UP_FILTER: 'Phone picked up:',
  USING_PHONE_FILTER: 'Phone in use:',
  USING_PHONE_FILTER_USING: 'now',
  SENSOR_SETTINGS: 'Sensor settings',
  EVENT_SETTINGS: 'Event settings',
  EVENTS_LOG: 'Events log',
  EVENTS_NOT_SAVED: 'Events are not saved. Free up space on this phone.',
  TRIP_TIME: 'Trip time: ',
  FINE_TIME: 'Fine time: ',
  START_TRIP: 'Start trip',
  STOP_TRIP: 'Stop trip',
};
