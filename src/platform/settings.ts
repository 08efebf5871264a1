/** Where this deployment's servers stand and the keys it was given; `settings.json` beside the start page. */
export interface Settings {
  /** The service's main server; ends in "/". */
  mainServer: string;
  /** The address that names the servers of a login; ends in "/xml". */
  serverSelector: string;
  /** Finds addresses for accounts whose server names no geocoder of its own. */
  geocodingServer: string;
  /** Takes the packets of units that the phone reaches over Bluetooth. */
  podPackets: string;
  /** Takes their logs and commands; ends in "/". */
  podServer: string;
  productsSite: string;
  /** Where users get a newer version of the application. */
  storePage: string;
  paymentPage: string;
  /** The map provider whose script is loaded; empty for the map layer that needs no key. */
  mapProvider: string;
  /** The second map provider, for pages that have his map, and the key that he gave. */
  baiduMapProvider: string;
  baiduMapKey: string;
  /** The address of map tiles, with {z}, {x} and {y}. */
  mapTiles: string;
  /** The hosts of the Yandex map's tiles, with {host} for a number from 0 to 4. */
  yandexTiles: string;
  appKey: string;
  appMapKey: string;
  googleMapKey: string;
  /** The version of the map provider's script; empty for the one it gives by itself. */
  googleMapVersion: string;
  googleStaticMapKey: string;
  pushSenderId: string;
  /**
   * Corners of a block round which a simulated drive goes, in the place of the phone's sensors and position. It
   * holds only while the main server stands at the address that is named here: no real one gets such readings.
   */
  simulatedDrive: { server: string; corners: { lat: number; lng: number }[] };
  /**
   * The main server for whose vehicles simulated trackers stand in the place of those in reach of the phone's
   * Bluetooth: one for trying the application, never a real one.
   */
  simulatedTrackers: string;
  /** Who gets the reports that users mail about the link to their tracker. */
  reportRecipients: string[];
  /** What is offered beyond the core, by the names of the folders in `products/corvane/features`. */
  features: string[];
  /** Changes to the constants that configure the application, by their names. */
  constants: Record<string, unknown>;
}

/** Empty until `loadSettings` has filled it. */
export const settings: Settings = {
  mainServer: '',
  serverSelector: '',
  geocodingServer: '',
  podPackets: '',
  podServer: '',
  productsSite: '',
  storePage: '',
  paymentPage: '',
  mapProvider: '',
  baiduMapProvider: '',
  baiduMapKey: '',
  mapTiles: '',
  yandexTiles: '',
  appKey: '',
  appMapKey: '',
  googleMapKey: '',
  googleMapVersion: '',
  googleStaticMapKey: '',
  pushSenderId: '',
  simulatedDrive: { server: '', corners: [] },
  simulatedTrackers: '',
  reportRecipients: [],
  features: [],
  constants: {},
};

const REQUIRED = ['mainServer', 'serverSelector', 'appKey'] as const;

/** How long the start waits for a server that does not answer, in milliseconds. */
const TIMEOUT = 30_000;

/** Fetches the settings; fails with a message for the person who set this up. */
export async function loadSettings(url = 'settings.json'): Promise<void> {
  const reply = await fetch(url, { cache: 'no-cache', signal: AbortSignal.timeout(TIMEOUT) });
  if (!reply.ok) throw new Error(`${url}: ${reply.status}`);
  const found = (await reply.json()) as Partial<Settings>;
  for (const [name, value] of Object.entries(found)) {
    const known: unknown = Object.hasOwn(settings, name) ? settings[name as keyof Settings] : undefined;
    if (value && typeof value === typeof known) Object.assign(settings, { [name]: value });
  }
  const missing = REQUIRED.filter((name) => !settings[name]);
  if (missing.length) throw new Error(`${url}: no ${missing.join(', ')}`);
}
