/**
 * Where this deployment's servers stand and the keys it was given: what `settings.json` beside the start page says.
 * An address begins with "https://", a host does not. The first three are needed, and a map.
 */
export const settings = {
  /** The address of the service's main server. */
  mainServer: '',
  /** The address that names the servers of a login; ends in "/xml". */
  serverSelector: '',
  /** The key that the service gave to this deployment. */
  appKey: '',

  /** The address of map tiles, with {z}, {x} and {y}. Without it the map needs a `mapProvider`. */
  mapTiles: '',
  /** The host of the map provider whose script draws the maps; without it they are made of `mapTiles`. */
  mapProvider: '',
  /** The key that he gave, and the version of his script; without one he chooses. */
  googleMapKey: '',
  googleMapVersion: '',
  /** His key for the small maps beside trips. */
  googleStaticMapKey: '',

  /** The address that finds addresses for accounts whose server names none of its own. */
  geocodingServer: '',
  /** The key that it wants, as do those that the accounts' servers name: without it no place has its address. */
  appMapKey: '',

  /** What is offered beyond the core: "places", "records", "selfTracking", "r7". */
  features: [] as string[],
  /** Needed for "selfTracking" and "r7": the address that takes their logs, and has commands for the latter. */
  podServer: '',
  /** Needed for "r7": the address that takes the packets of units that the phone reaches over Bluetooth. */
  podPackets: '',
  /** For "r7": who gets the reports that users mail about the link to their tracker. */
  reportRecipients: [] as string[],

  /** The address where users get a newer version. Without it they get it from this site, as browsers do. */
  storePage: '',
  /** Changes to the constants that configure the application, by their names in `core/consts/constants.ts`. */
  constants: {} as Record<string, unknown>,

  /**
   * Corners of a block round which a simulated drive goes, in the place of the phone's sensors and position. It
   * holds only while the main server stands at the address that is named here: no real one gets such readings.
   */
  simulatedDrive: { server: '', corners: [] as { lat: number; lng: number }[] },
  /**
   * The main server for whose vehicles simulated trackers stand in the place of those in reach of the phone's
   * Bluetooth: one for trying the application, never a real one.
   */
  simulatedTrackers: '',

  // Nothing in a browser uses what follows.
  /** The host of the second map provider, and the key that he gave. */
  baiduMapProvider: '',
  baiduMapKey: '',
  /** The hosts of the Yandex map's tiles, with {host} for a number from 0 to 4. */
  yandexTiles: '',
  productsSite: '',
  paymentPage: '',
  pushSenderId: '',
};

export type Settings = typeof settings;

/** How long the start waits for a server that does not answer, in milliseconds. */
const TIMEOUT = 30_000;

const kindOf = (value: unknown): string => {
  // A table may make a value anew each time.
  if (typeof value === 'function') return kindOf(value());
  if (Array.isArray(value)) return 'list […]';
  if (typeof value === 'boolean') return 'true or false';
  return typeof value === 'object' ? 'record {…}' : 'single value';
};

/**
 * The entries of the settings that a table has room for. The console names all others: whoever misspelt one would
 * look for it in vain.
 */
export function pickKnown(found: object, known: object): [name: string, value: unknown][] {
  return Object.entries(found).filter(([name, value]) => {
    const kind = Object.hasOwn(known, name) && kindOf(known[name as keyof typeof known]);
    if (kind === kindOf(value)) return true;
    console.warn(`The settings ${kind ? `need a ${kind} for` : 'know no'} "${name}": it is left out.`);
    return false;
  });
}

/** An address; one of this site may leave out the host. */
const ADDRESS = /^(https?:\/\/|\.*\/)/;

/** What some entries look like. The console names those that don't: nobody would answer there. */
const FORMS: Partial<Record<string, RegExp>> = {
  mainServer: ADDRESS,
  serverSelector: ADDRESS,
  mapTiles: /^(?=.*\{z\})(?=.*\{x\}).*\{-?y\}/,
  mapProvider: /^[^/]+$/,
  geocodingServer: ADDRESS,
  podServer: ADDRESS,
  podPackets: ADDRESS,
};

/** Addresses to which others are added. */
const FOLDERS = ['mainServer', 'podServer'] as const;

/** Fetches the settings; fails with a message for the person who set this up. */
export async function loadSettings(url = 'settings.json'): Promise<void> {
  const reply = await fetch(url, { cache: 'no-cache', signal: AbortSignal.timeout(TIMEOUT) });
  if (!reply.ok) throw new Error(`${url}: ${reply.status}`);
  for (const [name, value] of pickKnown({ ...(await reply.json()) }, settings)) {
    if (!value) continue;
    Object.assign(settings, { [name]: typeof value === 'object' ? value : String(value) });
    if (FORMS[name]?.test(String(value)) === false)
      console.warn(`The settings need another form of address for "${name}" than "${value}".`);
  }
  for (const name of FOLDERS) settings[name] = settings[name].replace(/[^/]$/, '$&/');
  const { mainServer, serverSelector, appKey, mapTiles, mapProvider } = settings;
  const needed = { mainServer, serverSelector, appKey, 'mapTiles or mapProvider': mapTiles || mapProvider };
  const missing = Object.entries(needed).flatMap(([name, value]) => (value ? [] : [name]));
  if (missing.length) throw new Error(`${url}: no ${missing.join(', ')}`);
}
