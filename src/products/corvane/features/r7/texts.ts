/** The words of this feature that no table of a language has. */
export const texts = {
  R7_LINK: 'Connect to the tracker',
  R7_TRACKER: 'Tracker',
  R7_SERVER: 'Server',
  R7_CHOOSE: 'Choose the tracker',
  R7_ACTIVATION_NOTE: 'Stay near the vehicle, with Bluetooth on, until all marks are green.',
  R7_BACKGROUND: 'Bluetooth in the background',
  R7_TAP_REQUIRED: 'Your browser does not know the tracker yet. Be near it, and choose it.',
  R7_PHONE: 'Phone',
  R7_TRACKER_LOG: 'Tracker log',
  R7_SERVICE_LOG: 'Background log',
  R7_NONE_NEARBY: 'No tracker was found. Be near it, and search again.',
  POD_START_ERROR: 'There is no connection to the tracker.',
  POD_COMMAND_BT_ERROR: 'That did not work. Make sure that the tracker is within range.',
  POD_COMMAND_ERROR: 'That did not work: {error}',
};
