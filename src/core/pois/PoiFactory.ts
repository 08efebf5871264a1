import type { IFactory } from '#core/base/IFactory';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { IPoi } from './IPoi';
import { Poi, type PoiOptions } from './Poi';

export type IPoiFactory = IFactory<PoiOptions, IPoi>;

export class PoiFactory implements IPoiFactory {
  static {
    Classes.createClass(PoiFactory, 'core.pois.PoiFactory');
  }

  createInstance(options?: PoiOptions): IPoi {
    return create(Poi, options);
  }
}
