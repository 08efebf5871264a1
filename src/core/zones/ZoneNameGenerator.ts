import { fill } from '#core/resources/templates';
import { Classes } from '#core/system/Classes';

/** Gives new zones names that no other zone has. */
export class ZoneNameGenerator {
  static {
    Classes.createClass(ZoneNameGenerator, 'core.zones.ZoneNameGenerator');
  }

  private static s_count = 0;

  static getName(otherZones: readonly { getName(): string }[]): string {
    const names = new Set(otherZones.map((zone) => zone.getName()));
    const next = () => fill('ZONE_NAME_TEMPLATE', { name: ZoneNameGenerator.s_count++ });
    let name = next();
    // A language without the template has one name for all.
    for (let last = ''; names.has(name) && name !== last; name = next()) last = name;
    return name;
  }
}
