import type { ILegend } from '#core/parsers/legend/ILegend';
import { type Listed, toList } from '#core/utils/toList';

/** The code names of the commands that belong to a sensor. The server sends them as a list, or in one text. */
export function findCommandNames(legend: ILegend | undefined): string[] {
  const names = toList(legend?.getCustomProperties('command') as Listed<string> | undefined);
  return names.flatMap((text) => text.split(/[\s,;]+/)).filter(Boolean);
}
