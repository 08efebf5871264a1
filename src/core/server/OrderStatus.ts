/** How far the server is with an order, such as a history route; it sends these words. */
export const OrderStatus = {
  QUEUED: 'queued',
  STARTED: 'started',
  DONE: 'done',
  FAILED: 'failed',
  DELETED: 'deleted',
  CANCELED: 'canceled',
} as const;

export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus];
