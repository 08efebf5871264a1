/** Services write null for what they don't know. It is taken out of a reply here, so that no reader has to think of it. */
export function withoutNulls<T extends object>(reply: T): T {
  for (const [name, value] of Object.entries(reply)) {
    if (value === null) delete reply[name as keyof T];
    else if (typeof value === 'object') withoutNulls(value);
  }
  return reply;
}
