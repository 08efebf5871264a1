/** Keeps the PIN that opens the application. */
export interface IPinManager {
  /** Null when there never was a PIN, empty when it was cleared. */
  getPin(): string | null;
  setPin(pin: string): void;
  clearPin(): void;
  /** Whether this is the PIN; nothing is when there is none. */
  validate(pin: string): boolean;
}
