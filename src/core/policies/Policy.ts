import { Classes } from '#core/system/Classes';
import type { IPolicy, PolicyEntry } from './IPolicy';

/** A privacy policy that the user accepts or declines. */
export class Policy implements IPolicy {
  static {
    Classes.createClass(Policy, 'core.policies.Policy');
  }

  protected m_name?: string;
  protected m_url?: string;
  protected m_index?: number;

  getUrl(): string | undefined {
    return this.m_url;
  }

  getName(): string | undefined {
    return this.m_name;
  }

  getIndex(): number | undefined {
    return this.m_index;
  }

  setIndex(index: number): void {
    this.m_index = index;
  }

  loadFromData({ name, url }: PolicyEntry): void {
    this.m_name = name;
    this.m_url = url;
  }
}
