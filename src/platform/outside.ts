import { parseAddress } from './address';

const ALLOWED = new Set(['http:', 'https:', 'tel:', 'mailto:']);

/** Opens an address in the system's browser, or dials it. Other kinds of address are refused. */
export function openOutside(url: string): boolean {
  const target = parseAddress(url);
  if (!target || !ALLOWED.has(target.protocol)) return false;
  // Firefox leaves an empty tab behind a mail.
  const tab = target.protocol.startsWith('http') ? '_blank' : '_self';
  window.open(target, tab, 'noopener,noreferrer');
  return true;
}
