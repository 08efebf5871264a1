export const ConnectionStatuses = {
  CONNECTING: 'connecting',
  CONNECTED: 'connected',
  DISCONNECTING: 'disconnecting',
  DISCONNECTED: 'disconnected',
} as const;

export type ConnectionStatuses = (typeof ConnectionStatuses)[keyof typeof ConnectionStatuses];
