/** How each kind of phone is to announce what it is sent. */
export interface PushOptions {
  android?: { senderID: string; sound: boolean; vibrate: boolean };
  ios?: { badge: boolean; sound: boolean; alert: boolean; clearBadge: boolean };
  windows?: object;
}

/** The application's place at the phone's push service. */
export interface PushConnection {
  /** Hears of the id under which the phone can be reached, and of each new one. */
  onRegistration(listener: (id: string) => void): void;
  onError(listener: (message: string) => void): void;
  unregister(): Promise<void>;
  /** Leaves every topic. */
  unsubscribe(): void;
  /** Takes away what the phone shows of the application. */
  clearAllNotifications(): void;
}

/** Never tells an id, like a phone whose push service is missing. */
const silent: PushConnection = {
  onRegistration: () => undefined,
  onError: () => undefined,
  unregister: () => Promise.resolve(),
  unsubscribe: () => undefined,
  clearAllNotifications: () => undefined,
};

/** The phone's push service. A browser has none that gives out an id. */
export const push = {
  /** May fail where the phone refuses. */
  start: (_options: PushOptions): PushConnection => silent,
  /** The number on the application's icon. */
  setBadge: (_count: number): void => undefined,
};
