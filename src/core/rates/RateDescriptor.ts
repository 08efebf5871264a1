import { Classes } from '#core/system/Classes';
import type { IRateDescriptor, RateDescriptorEntry } from './IRateDescriptor';

/** What the catalogue says of a tariff. */
export class RateDescriptor implements IRateDescriptor {
  static {
    Classes.createClass(RateDescriptor, 'core.rates.RateDescriptor');
  }

  private static readonly s_nullDescriptor = new RateDescriptor();

  protected m_id?: string;
  protected m_name?: string;
  protected m_description?: string;

  /** Stands in for the descriptor of a tariff that the catalogue lacks. */
  static getNullDescriptor(): RateDescriptor {
    return RateDescriptor.s_nullDescriptor;
  }

  getId(): string | undefined {
    return this.m_id;
  }

  getName(): string | undefined {
    return this.m_name;
  }

  getDescription(): string | undefined {
    return this.m_description;
  }

  loadFromData({ id, name, description }: RateDescriptorEntry): void {
    this.m_id = id;
    this.m_name = name;
    this.m_description = description;
  }
}
