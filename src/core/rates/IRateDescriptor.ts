/** A tariff as the server's catalogue lists it. */
export interface RateDescriptorEntry {
  id?: string;
  name?: string;
  description?: string;
}

export interface IRateDescriptor {
  getId(): string | undefined;
  getName(): string | undefined;
  getDescription(): string | undefined;
  loadFromData(entry: RateDescriptorEntry): void;
}
