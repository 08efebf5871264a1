import { findFreeName } from '#core/resources/findFreeName';
import { Classes } from '#core/system/Classes';

/** Gives new places names that no other place has. */
export class PoiNameGenerator {
  static {
    Classes.createClass(PoiNameGenerator, 'core.pois.PoiNameGenerator');
  }

  static getName(otherPois: readonly { getName(): string }[]): string {
    return findFreeName('POI_NAME_TEMPLATE', otherPois);
  }
}
