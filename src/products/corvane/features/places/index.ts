import { NotifyManager } from '#core/notifies/NotifyManager';
import { PoiManager } from '#core/pois/PoiManager';
import { ZoneManager } from '#core/zones/ZoneManager';
import { addFeature } from '#products/corvane/features/addFeature';
import { notifyFormats } from './notifyFormats';
import { notifyTexts } from './notifyTexts';
import { texts } from './texts';

import.meta.glob(
  [
    '/src/{core,products/corvane}/ui/{places,notifies}/**/*.{ts,css,html}',
    '/src/core/layers/{zones,pois,trackers}/**/*.{ts,css,html}',
    '!**/*.{test,fixture}.ts',
  ],
  { eager: true },
);

/** Zones, places and all vehicles on the map, and rules by which the service tells of what happens there. */
addFeature({
  pages: { notifyListPage: 'NotifyList', notifyDetailsPage: 'NotifyDetails' },
  menuRows: [{ pageId: 'notifyListPage', textId: 'NOTIFIES', icon: 'icon-bell' }],
  additions: { map: 'PlacesOnMap' },
  texts: { ...texts, ...notifyTexts, ...notifyFormats },
  managers: {
    getZoneManager: () => new ZoneManager(),
    getPoiManager: () => new PoiManager(),
    getNotifyManager: () => new NotifyManager(),
  },
});
