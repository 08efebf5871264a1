/** A system of units in which quantities are shown and typed. */
export interface IMeasurement {
  getId(): string;
}
