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
};
