import type { IFactory } from '#core/base/IFactory';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { ZoneOptions } from './BaseZone';
import type { IZone } from './IZone';
import { ZonePolygon } from './ZonePolygon';
import { ZoneTypes } from './ZoneTypes';

export type IZoneFactory = IFactory<ZoneOptions, IZone | null>;

/** Makes zones by their type; those without an id are numbered from -1 downwards. */
export class ZoneFactory implements IZoneFactory {
  static {
    Classes.createClass(ZoneFactory, 'core.zones.ZoneFactory');
  }

  private m_lastId = 0;

  createInstance(options: ZoneOptions): IZone | null {
    options.id ??= String(--this.m_lastId);
    return options.type === ZoneTypes.POLYGON ? create(ZonePolygon, options) : null;
  }
}
