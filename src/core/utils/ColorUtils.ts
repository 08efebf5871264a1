import { HVMath } from '#core/math/HVMath';
import { Classes } from '#core/system/Classes';

type Channels = [red: number, green: number, blue: number];

const toChannels = (colour: number): Channels => [(colour >> 16) & 0xff, (colour >> 8) & 0xff, colour & 0xff];

const fromChannels = ([red, green, blue]: Channels): number => red * 0x10000 + green * 0x100 + blue;

/** Colours as numbers (0xRRGGBB, an alpha above that) and as texts of a style. */
export class ColorUtils {
  static {
    Classes.createClass(ColorUtils, 'core.utils.ColorUtils');
  }

  static intToHexStr(colour: number): string {
    // An alpha of 128 or more makes the number negative.
    return `#${(colour >>> 0).toString(16).padStart(6, '0')}`;
  }

  static hexStrToInt(text: string): number {
    return Number.parseInt(text.slice(1), 16);
  }

  static hexStrToRGBA(text: string, alpha?: number): string {
    const channels = toChannels(ColorUtils.hexStrToInt(text)).join();
    return alpha === undefined ? `rgb(${channels})` : `rgba(${channels},${alpha})`;
  }

  static RGBAToInt(text: string): number {
    const fields = text.slice(text.indexOf('(') + 1).split(',');
    const [red, green, blue, alpha = 0] = fields.map((field) => Number.parseInt(field, 10));
    return (alpha << 24) + fromChannels([red, green, blue]);
  }

  static convertToInt(colour: unknown): number | null {
    if (typeof colour === 'number') return colour;
    if (typeof colour !== 'string') return null;
    if (colour.startsWith('#')) return ColorUtils.hexStrToInt(colour);
    return colour.startsWith('r') ? ColorUtils.RGBAToInt(colour) : null;
  }

  /** A light tint of a colour, to stand behind it. */
  static generateColorBGInt(base: unknown): number {
    const [red, green, blue] = toChannels(ColorUtils.convertToInt(base) ?? 0);
    const lighten = (channel: number) => Math.trunc(170 + channel / 4);
    return fromChannels([lighten(red), lighten(green), lighten(blue)]);
  }

  /** The colour between two, at `progress` from 0 to 1. */
  static interpolate(from: number, to: number, progress: number): number {
    const ends = toChannels(to);
    const [red, green, blue] = toChannels(from).map((start, index) =>
      Math.trunc(HVMath.interpolate(start, ends[index], 0, 1, progress)),
    );
    return fromChannels([red, green, blue]);
  }
}
