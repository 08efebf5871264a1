/** The words of these reports that no table of a language has. */
export const texts = {
  DRIVING_STYLE_SPEED: 'Keeps to the limits',
  DRIVING_STYLE_CALM: 'Yes',
  DRIVING_STYLE_FAST: 'No',
  DRIVEN_IN_CITY: 'City',
  DRIVEN_BY_NIGHT: 'Night',
  BEST_PERIOD: 'Best period',
  WORST_PERIOD: 'Worst period',
  AVG_PERIOD_MILEAGE: 'Distance a period',
  TIME_ON_MOVE: 'On the move',
  TIME_PARKED: 'Parked',
  TIME_IDLING: 'Idling',
  AVG_TRIP_DURATION: 'Average trip',
  TRAFFIC_LIGHT_RED: 'Red',
  TRAFFIC_LIGHT_YELLOW: 'Yellow',
  TRAFFIC_LIGHT_GREEN: 'Green',
};
