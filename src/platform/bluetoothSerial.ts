/** What the phone is asked for over classic Bluetooth: an operation by its name, with its arguments. */
export type SerialRequest = (operation: string, ...args: unknown[]) => Promise<unknown>;

/** A browser reaches no device over classic Bluetooth, and refuses like a phone without it. */
export const requestSerial: SerialRequest = async () => {
  throw new DOMException('There is no classic Bluetooth', 'NotSupportedError');
};
