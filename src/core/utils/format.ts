/**
 * Fills `{name}` placeholders from a record, or `{0}`, `{1}` … from the further arguments; `{{` and `}}`
 * stand for braces. A value that itself holds a placeholder is put in as it is; one that is missing leaves
 * nothing.
 */
export function format(text: string, ...args: unknown[]): string {
  const values = (typeof args[0] === 'object' && args[0] !== null ? args[0] : args) as Record<
    string,
    unknown
  >;
  return text.replace(/\{\{|\}\}|\{(\w+)\}/g, (match, name?: string) => {
    if (name === undefined) return match[0];
    return values[name] === undefined ? '' : String(values[name]);
  });
}
