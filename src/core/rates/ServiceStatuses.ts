/** Whether one service of a tariff can be used; the server sends these numbers. */
export const ServiceStatuses = {
  BLOCKED: 0,
  ENABLED: 1,
  DISABLED: 2,
  PROCESSING: 3,
} as const;

export type ServiceStatuses = (typeof ServiceStatuses)[keyof typeof ServiceStatuses];
