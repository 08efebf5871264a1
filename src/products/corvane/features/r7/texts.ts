/** The words of this feature that no table of a language has. */
export const texts = {
  R7_LINK: 'Connect to the tracker',
  R7_TRACKER: 'Tracker',
  R7_SERVER: 'Server',
  R7_CHOOSE: 'Choose the tracker',
  R7_ACTIVATION_NOTE: 'Stay near the vehicle, with Bluetooth on, until all marks are green.',
  R7_BACKGROUND: 'Bluetooth in the background',
  R7_TAP_REQUIRED: 'Your browser does not know the tracker yet. Be near it, and choose it.',
};
