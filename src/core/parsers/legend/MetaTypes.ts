const names = {
  META_FLOAT: 'float',
  META_INT: 'int',
  META_STRING: 'string',
  /** The key of a text. */
  META_STRING_ID: 'stringId',
  /** The key of a picture. */
  META_IMAGE_ID: 'imageId',
  META_IMAGE_URL: 'imageUrl',
  META_BOOL: 'bool',
  META_ARRAY: 'array',
} as const;

/** The types that a legend gives to its variables and to its result. */
export const MetaTypes = { ...names, ALL_TYPES: Object.values(names) };

export type MetaTypes = (typeof names)[keyof typeof names];
