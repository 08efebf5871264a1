import { storage } from './storage';

const ID_KEY = 'deviceId';

/** What is known of the phone when the application starts. */
export interface Device {
  /** A browser has no serial number: an id made at the first start stands for it. */
  uniqueId: string;
  name: string;
  osVersion: string;
  userAgent: string;
}

function getUniqueId(): string {
  const known = storage.getItem(ID_KEY);
  if (known) return known;
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  const made = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
  try {
    storage.setItem(ID_KEY, made);
  } catch {
    // A full store: the id lasts for this run.
  }
  return made;
}

/** Reads the name and version of the system from the browser's own description of itself. */
export function getDevice(userAgent = navigator.userAgent): Device {
  const android = /Android ([\d.]+)(?:; ([^;)]+))?/.exec(userAgent);
  const apple = /(iPhone|iPad|iPod).*? OS ([\d_]+)/.exec(userAgent);
  const name = android?.[2] ?? apple?.[1] ?? /\(([^;)]+)/.exec(userAgent)?.[1] ?? '';
  const osVersion = android?.[1] ?? apple?.[2].replaceAll('_', '.') ?? '';
  return { uniqueId: getUniqueId(), name, osVersion, userAgent };
}

/** The SIM's number and serial. A browser may not read them, like a phone without a SIM. */
export const readSim = (): { number: string; simSerial: string } | undefined => undefined;
