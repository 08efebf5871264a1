import { Consts } from '#core/consts/Consts';
import { Classes } from '#core/system/Classes';

/** Gives new zones their colours, one after the other. */
export class ZoneColorGenerator {
  static {
    Classes.createClass(ZoneColorGenerator, 'core.zones.ZoneColorGenerator');
  }

  /** Those that a user can choose from, too. */
  // biome-ignore format: one line reads as the palette it is
  static readonly ZONE_COLORS: readonly string[] = [
    '#0093d7', '#5cab16', '#e08900', '#d93d00', '#6b6b6b', '#0052ae', '#348200', '#bf5e00', '#a10000', '#444444',
  ];

  static {
    Consts.copyTo(ZoneColorGenerator);
  }

  private static s_count = 0;

  static getColor(): string {
    const colors = ZoneColorGenerator.ZONE_COLORS;
    return colors[ZoneColorGenerator.s_count++ % colors.length];
  }
}
