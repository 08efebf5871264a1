import { HVMath } from '#core/math/HVMath';
import type { ILegend } from '#core/parsers/legend/ILegend';
import { Types } from '#core/parsers/legend/Types';
import type { IImageTileset, ImageKind } from '#core/resources/IImageTileset';
import { Strings } from '#core/resources/Strings';
import type { RawValue } from '#core/sensors/ISensorValue';
import { SensorManager } from '#core/sensors/SensorManager';
import { Classes } from '#core/system/Classes';
import { cleanMarkup } from '#core/utils/cleanMarkup';
import { usesMiles } from '#core/utils/measurement/usesMiles';
import { shortenFractions } from '#core/utils/shortenFractions';

interface RenderOptions {
  /** Which of its pictures stands for a value that has several. */
  [Types.IMAGE_DESC]?: { descId: ImageKind };
}

/** These legends give a pair, of which the first part is for the eye. */
const PAIRS: string[] = [SensorManager.SERVICE_MAINTENANCE_NAME, SensorManager.SERVICE_MAINTENANCE_TIME_NAME];

/** Writes the value of a sensor into an element, as the sensor's legend wants it. */
export class LegendRenderer {
  static {
    Classes.createClass(LegendRenderer, 'core.ui.renderers.LegendRenderer');
  }

  /** Without a value the element stays as it is. */
  static render($element: JQuery, legend?: ILegend, rawValue?: RawValue, options: RenderOptions = {}): void {
    const show = (value: unknown) => $element.empty().append(cleanMarkup(shortenFractions(String(value))));
    if (legend?.getId() === SensorManager.NEXT_MAINTENANCE_NAME) {
      if (rawValue !== undefined) show(formatDistance(Number(rawValue) / 1000));
      return;
    }
    if (!legend?.getCanEval()) {
      if (rawValue !== undefined) show(rawValue);
      return;
    }
    const result = legend.eval();
    const value = result?.getValue();
    if (value === undefined) return;
    if (result?.getType() === Types.IMAGE_DESC) {
      const picture = (value as IImageTileset)[options[Types.IMAGE_DESC]?.descId ?? 'ui'];
      if (picture) $element.attr('style', picture.getStyle());
    } else if (result?.getType() !== Types.ARRAY) {
      show(PAIRS.includes(legend.getId()) ? String(value).split(',')[0] : value);
    }
  }
}

const formatDistance = (km: number): string =>
  usesMiles() ? `${Math.trunc(HVMath.kmToMile(km))} ${Strings.get('MILES')}` : `${km} ${Strings.get('KM')}`;
