import type { Settings } from '#platform/settings';
import { APP_KEY, Content, MAP_KEY, type Pages } from '../Context';
import { MARKET_BLOCK } from '../world/town';

/** What a client of this service has to know: every address is on the host by which it reached us. */
export const pages: Pages = {
  'GET settings.json': ({ origin }) => {
    const settings: Settings = {
      mainServer: `${origin}/accounts/north/`,
      serverSelector: `${origin}/selector/xml`,
      geocodingServer: `${origin}/geocoding`,
      podPackets: `${origin}/pod/packet/`,
      podServer: `${origin}/pod/`,
      productsSite: origin,
      storePage: origin,
      paymentPage: `${origin}/business/pay.html`,
      mapProvider: '',
      baiduMapProvider: '',
      baiduMapKey: '',
      mapTiles: `${origin}/tiles/{z}/{x}/{y}.svg`,
      yandexTiles: '',
      appKey: APP_KEY,
      appMapKey: MAP_KEY,
      googleMapKey: '',
      googleMapVersion: '',
      googleStaticMapKey: '',
      pushSenderId: '100200300400',
      simulatedDrive: { server: origin, corners: MARKET_BLOCK },
      simulatedTrackers: origin,
      reportRecipients: ['service@fleet.example'],
      features: ['places', 'records', 'selfTracking', 'r7'],
      constants: {},
    };
    return new Content('application/json', JSON.stringify(settings));
  },
};
