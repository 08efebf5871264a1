import { Classes } from '#core/system/Classes';
import type { IServiceDescriptor, ServiceDescriptorEntry } from './IServiceDescriptor';
import type { ServiceDescriptorTypes } from './ServiceDescriptorTypes';

/** What the catalogue says of a service. */
export class ServiceDescriptor implements IServiceDescriptor {
  static {
    Classes.createClass(ServiceDescriptor, 'core.rates.ServiceDescriptor');
  }

  private static readonly s_nullDescriptor = new ServiceDescriptor();

  private m_id?: string;
  private m_type?: ServiceDescriptorTypes;
  private m_typeName?: string;
  private m_name?: string;
  private m_userVisible = false;
  private m_description?: string;

  /** Stands in for the descriptor of a service that the catalogue lacks. */
  static getNullDescriptor(): ServiceDescriptor {
    return ServiceDescriptor.s_nullDescriptor;
  }

  getId(): string | undefined {
    return this.m_id;
  }

  getName(): string | undefined {
    return this.m_name;
  }

  getType(): ServiceDescriptorTypes | undefined {
    return this.m_type;
  }

  getTypeName(): string | undefined {
    return this.m_typeName;
  }

  getDescription(): string | undefined {
    return this.m_description;
  }

  getUserVisible(): boolean {
    return this.m_userVisible;
  }

  loadFromData(entry: ServiceDescriptorEntry): void {
    this.m_id = entry.id;
    this.m_type = Number(entry.servicetypeid) as ServiceDescriptorTypes;
    this.m_typeName = entry.servicetypename;
    this.m_name = entry.name;
    this.m_userVisible = entry.uservisible === 'True';
    this.m_description = entry.description;
  }
}
