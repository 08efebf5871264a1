/** The words of this feature that no table of a language has. */
export const texts = {
  PLACES_ON_MAP: 'Zones and places',
  CONFIRM: 'Please confirm',
  COLORS: 'Colours',
  COLOR_NAME: 'Colour {number}',

  TRACKERS: 'Vehicles',
  ALL_TRACKERS: 'All vehicles',

  ROUTE_SUMMARY: 'This route',
  ROUTE_DISTANCE: 'Distance',
  ROUTE_TOTAL_TIME: 'In all',
  ROUTE_MOVEMENT_TIME: 'Driving',
  ROUTE_STOP_TIME: 'Standing',

  ZONES: 'Zones',
  ZONE_NAME: 'Name of the zone',
  ZONE_NAME_TEMPLATE: 'Zone {name}',
  ZONE_ADD: 'Draw a zone',
  ZONE_DRAW_HINT: 'Tap the map for each corner of the zone.',
  ZONE_CHANGE_HINT: 'Drag the corners. A tap on an edge adds one.',
  CLOSE_CONTOUR: 'Close the outline',
  ZONE_DELETE: 'Delete the zone',
  ZONE_DELETE_WARNING: 'Delete this zone?',
  ZONE_ADD_ERROR: 'The zone could not be added.',
  ZONE_EDIT_ERROR: 'The zone could not be saved.',

  POIS: 'Places',
  POI_NAME: 'Name of the place',
  POI_NAME_TEMPLATE: 'Place {name}',
  POI_ADD: 'Add a place here',
  ADD_POI: 'Add to places',
  POI_MOVE_HINT: 'Drag the pin, or tap where the place is.',
  POI_DELETE: 'Delete the place',
  POI_DELETE_WARNING: 'Delete this place?',
  POI_ADD_ERROR: 'The place could not be added.',
  POI_EDIT_ERROR: 'The place could not be saved.',
};
