/** The types of values that a formula can give, and of a sensor's values. */
export const Types = {
  FLOAT: 'float',
  INT: 'int',
  BOOL: 'bool',
  STRING: 'string',
  IMAGE_DESC: 'imageDesc',
  ARRAY: 'array',
} as const;

export type Types = (typeof Types)[keyof typeof Types];
