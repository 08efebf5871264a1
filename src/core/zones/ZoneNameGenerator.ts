import { findFreeName } from '#core/resources/findFreeName';
import { Classes } from '#core/system/Classes';

/** Gives new zones names that no other zone has. */
export class ZoneNameGenerator {
  static {
    Classes.createClass(ZoneNameGenerator, 'core.zones.ZoneNameGenerator');
  }

  static getName(otherZones: readonly { getName(): string }[]): string {
    return findFreeName('ZONE_NAME_TEMPLATE', otherZones);
  }
}
