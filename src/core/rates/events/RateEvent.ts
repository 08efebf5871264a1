/** What the tariff manager tells its listeners. */
export const RateEvent = {
  RATES_UPDATED: 'RATES_UPDATED',
  /** The server has accepted another tariff for a tracker. */
  RATE_SWITCHED: 'RATE_SWITCHED',
  /** The server has turned a service of a tracker on or off. */
  SERVICE_TURNED: 'SERVICE_TURNED',
} as const;
