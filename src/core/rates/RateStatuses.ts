/** What has become of a tariff; the server sends these numbers. */
export const RateStatuses = {
  STATUS_DISABLED: 0,
  STATUS_ENABLED: 1,
  STATUS_REFUSED: 2,
  STATUS_PROCESSING: 3,
} as const;

export type RateStatuses = (typeof RateStatuses)[keyof typeof RateStatuses];
