import type { ServiceDescriptorTypes } from './ServiceDescriptorTypes';

/** A service as the server's catalogue lists it. */
export interface ServiceDescriptorEntry {
  id?: string;
  servicetypeid?: string;
  servicetypename?: string;
  name?: string;
  /** "True" or "False". */
  uservisible?: string;
  description?: string;
}

export interface IServiceDescriptor {
  getId(): string | undefined;
  getName(): string | undefined;
  getType(): ServiceDescriptorTypes | undefined;
  getTypeName(): string | undefined;
  getDescription(): string | undefined;
  getUserVisible(): boolean;
  loadFromData(entry: ServiceDescriptorEntry): void;
}
