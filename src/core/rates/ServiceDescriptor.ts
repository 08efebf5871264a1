import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';
import type { IServiceDescriptor, ServiceDescriptorEntry } from './IServiceDescriptor';
import type { ServiceDescriptorTypes } from './ServiceDescriptorTypes';

const NOTHING: ServiceDescriptorEntry = {};
const GETTERS = {
  getId: 'id',
  getName: 'name',
  getTypeName: 'servicetypename',
  getDescription: 'description',
} as const;

/** What the catalogue says of a service. */
export class ServiceDescriptor extends withGetters(NOTHING, GETTERS) implements IServiceDescriptor {
  static {
    Classes.createClass(ServiceDescriptor, 'core.rates.ServiceDescriptor');
  }

  private static readonly s_nullDescriptor = new ServiceDescriptor();

  /** Stands in for the descriptor of a service that the catalogue lacks. */
  static getNullDescriptor(): ServiceDescriptor {
    return ServiceDescriptor.s_nullDescriptor;
  }

  getType(): ServiceDescriptorTypes | undefined {
    const { servicetypeid } = this.m_entry;
    return servicetypeid === undefined ? undefined : (Number(servicetypeid) as ServiceDescriptorTypes);
  }

  getUserVisible(): boolean {
    return this.m_entry.uservisible === 'True';
  }

  loadFromData(entry: ServiceDescriptorEntry): void {
    this.m_entry = entry;
  }
}
