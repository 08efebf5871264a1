import type { Settings } from '#platform/settings';
import { APP_KEY, Content, MAP_KEY, type Pages } from '../Context';
import { MARKET_BLOCK } from '../world/town';

/** What a client of this service has to know: every address is on the host by which it reached us. */
export const pages: Pages = {
  'GET settings.json': ({ origin }) => {
    const settings: Partial<Settings> = {
      mainServer: `${origin}/accounts/north/`,
      serverSelector: `${origin}/selector/xml`,
      appKey: APP_KEY,
      mapTiles: `${origin}/tiles/{z}/{x}/{y}.svg`,
      geocodingServer: `${origin}/geocoding`,
      appMapKey: MAP_KEY,
      features: ['places', 'records', 'selfTracking', 'r7'],
      podServer: `${origin}/pod/`,
      podPackets: `${origin}/pod/packet/`,
      reportRecipients: ['service@fleet.example'],
      simulatedDrive: { server: origin, corners: MARKET_BLOCK },
      simulatedTrackers: origin,
    };
    return new Content('application/json', JSON.stringify(settings));
  },
};
