/** The words of these choosers that no table of a language has. */
export const texts = {
  RATE_SWITCH_TEMPLATE: 'Change the tariff to “{name}”? {desc}',
  RATE_CHANGE: 'Change',
  RATE_NEXT_PERIOD: 'Next period:',
  NO_OTHER_RATES: 'There is no other tariff for this vehicle.',
  THEMES: 'Colours',
  LIGHT_THEME_NAME: 'Light',
  DARK_THEME_NAME: 'Dark',
};
