/** The words of this feature that no table of a language has. */
export const texts = {
  ADD_POI: 'Add to places',
  POIS: 'Places',
  POI_ADD_ERROR: 'The place could not be added',
  POI_NAME_TEMPLATE: 'Place {name}',
  ZONES: 'Zones',
  ZONE_NAME_TEMPLATE: 'Zone {name}',
};
