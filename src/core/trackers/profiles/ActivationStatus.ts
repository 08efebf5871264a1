/** How far the activation of a tracker is. */
export const ActivationStatus = {
  /** Nobody asks the server about it. */
  NONE: 0,
  ACTIVATING: 1,
  ACTIVATED: 2,
  ERROR: 3,
  INSTALLED: 4,
} as const;

export type ActivationStatus = (typeof ActivationStatus)[keyof typeof ActivationStatus];
