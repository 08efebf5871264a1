/** The words of this feature that no table of a language has. */
export const texts = {
  ZONES: 'Zones',
  ZONE_NAME_TEMPLATE: 'Zone {name}',
};
