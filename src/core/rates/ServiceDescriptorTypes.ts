/** How a service is paid for; the server sends these numbers. */
export const ServiceDescriptorTypes = {
  SUBSCRIBE: 1,
  INSTANTLY: 2,
  PLUGGABLE: 3,
  LIMITATION: 4,
} as const;

export type ServiceDescriptorTypes = (typeof ServiceDescriptorTypes)[keyof typeof ServiceDescriptorTypes];
