const ALLOWED = new Set(['http:', 'https:', 'tel:', 'mailto:']);

/** Opens an address in the system's browser, or dials it. Other kinds of address are refused. */
export function openOutside(url: string): boolean {
  const target = URL.canParse(url) ? new URL(url) : undefined;
  if (!target || !ALLOWED.has(target.protocol)) return false;
  window.open(target, '_blank', 'noopener,noreferrer');
  return true;
}
