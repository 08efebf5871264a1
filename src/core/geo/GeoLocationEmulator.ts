import { Classes } from '#core/system/Classes';
import { after, cancel, every, now } from '#platform/clock';
import type { DeviceFix } from '#platform/position';
import { GeoLocation } from './GeoLocation';
import type { PositionErrorListener } from './IGeoLocation';

type FixListener = (fix: DeviceFix) => void;

const sample = (latitude: number, longitude: number, accuracy: number): DeviceFix['coords'] => ({
  latitude,
  longitude,
  accuracy,
});

/** A phone that walks round the same four places. */
export class GeoLocationEmulator extends GeoLocation {
  static {
    Classes.createClass(GeoLocationEmulator, 'core.geo.GeoLocationEmulator');
  }

  static readonly EMULATION_ROUTE: readonly DeviceFix['coords'][] = [
    sample(53.5491, 9.9785, 100),
    sample(53.5512, 9.9824, 300),
    sample(53.5535, 9.9871, 10),
    sample(53.5516, 9.9913, 65),
  ];

  protected m_index = 0;

  protected override navigatorGetCurrentPosition(
    success: FixListener,
    _fail: PositionErrorListener,
    { timeout = 0 }: PositionOptions,
  ): void {
    after(timeout, () => success(this.nextFix()));
  }

  protected override navigatorWatchPosition(
    success: FixListener,
    _fail: PositionErrorListener,
    { timeout = 0 }: PositionOptions,
  ): number {
    return every(timeout, () => success(this.nextFix()));
  }

  protected override navigatorClearWatch(id: number): void {
    cancel(id);
  }

  private nextFix(): DeviceFix {
    const route = GeoLocationEmulator.EMULATION_ROUTE;
    return { coords: route[this.m_index++ % route.length], timestamp: now() };
  }
}
