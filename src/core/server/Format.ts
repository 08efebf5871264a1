/** The formats in which the server can prepare what was ordered. */
export const Format = {
  JSON: 'application/json',
  XML: 'text/xml',
  MS_EXCEL: 'application/vnd.ms-excel',
} as const;
