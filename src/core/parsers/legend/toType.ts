import { ImageDesc } from '#core/resources/ImageDesc';
import { Images } from '#core/resources/Images';
import { Strings } from '#core/resources/Strings';
import { format } from '#core/utils/format';
import { isTrue } from '#core/utils/isTrue';
import { isPlain, toNumber } from './formulaValues';
import type { IVariable, LegendValue } from './IVariable';
import { legendMessages } from './legendMessages';
import { MetaTypes } from './MetaTypes';
import { Types } from './Types';

/** A value in the type that a variable asks for or, if it has none, perhaps the reason. */
interface Converted {
  kind: Types;
  value?: LegendValue;
  detail?: string;
}

interface Conversion {
  kind: Types;
  /** Gives nothing, no number or an error when there is no value. */
  convert(value: unknown): LegendValue | undefined;
}

const fail = (message: string): never => {
  throw new Error(message);
};

function toBool(value: unknown): boolean | undefined {
  return typeof value === 'string' || typeof value === 'boolean' ? isTrue(value) : undefined;
}

function toArray(text: unknown): unknown[] {
  const value: unknown = JSON.parse(String(text));
  return Array.isArray(value) ? value : fail(legendMessages.NO_ARRAY);
}

const CONVERSIONS: Record<MetaTypes, Conversion> = {
  [MetaTypes.META_FLOAT]: { kind: Types.FLOAT, convert: (value) => Number.parseFloat(String(value)) },
  [MetaTypes.META_INT]: { kind: Types.INT, convert: (value) => Math.round(toNumber(value)) },
  [MetaTypes.META_STRING]: {
    kind: Types.STRING,
    convert: (value) => (isPlain(value) ? value : undefined),
  },
  [MetaTypes.META_STRING_ID]: { kind: Types.STRING, convert: (value) => Strings.getWord(String(value)) },
  [MetaTypes.META_IMAGE_ID]: {
    kind: Types.IMAGE_DESC,
    convert: (value) => Images.get(String(value)) ?? fail(legendMessages.NO_RESOURCE),
  },
  [MetaTypes.META_IMAGE_URL]: {
    kind: Types.IMAGE_DESC,
    convert: (value) => new ImageDesc({ url: String(value) }),
  },
  [MetaTypes.META_BOOL]: { kind: Types.BOOL, convert: toBool },
  [MetaTypes.META_ARRAY]: { kind: Types.ARRAY, convert: toArray },
};

/** Throws when the variable has no type, or one that does not exist. */
export function toType(variable: IVariable, input: unknown): Converted {
  const { metaType } = variable;
  if (!metaType) throw new Error(format(legendMessages.NO_TYPE, { variable }));
  const type = MetaTypes.ALL_TYPES.find((name) => name === metaType);
  if (!type) throw new Error(format(legendMessages.UNKNOWN_TYPE, { variable }));
  const { kind, convert } = CONVERSIONS[type];
  try {
    const value = convert(input);
    return { kind, value: Number.isNaN(value) ? undefined : value };
  } catch (error) {
    return { kind, detail: (error as Error).message };
  }
}
