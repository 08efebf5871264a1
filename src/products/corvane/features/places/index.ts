import type { IApplication } from '#core/application/IApplication';
import type { INotifyManager } from '#core/notifies/INotifyManager';
import { NotifyManager } from '#core/notifies/NotifyManager';
import type { IPoiManager } from '#core/pois/IPoiManager';
import { PoiManager } from '#core/pois/PoiManager';
import type { IZoneManager } from '#core/zones/IZoneManager';
import { ZoneManager } from '#core/zones/ZoneManager';
import { addFeature } from '#products/corvane/features/addFeature';
import { notifyFormats } from './notifyFormats';
import { notifyTexts } from './notifyTexts';
import { texts } from './texts';

import.meta.glob(
  [
    '/src/{core,products/corvane}/ui/{places,notifies}/**/*.{ts,css}',
    '/src/core/layers/{zones,pois,trackers}/**/*.{ts,css}',
    '!**/*.{test,fixture}.ts',
  ],
  { eager: true },
);

function setUp<M extends IZoneManager | IPoiManager | INotifyManager>(manager: M, app: IApplication): M {
  manager.setParams({ user: app.getUser() });
  return manager;
}

/** Zones, places and all vehicles on the map, and rules by which the service tells of what happens there. */
addFeature({
  pages: { notifyListPage: 'NotifyList', notifyDetailsPage: 'NotifyDetails' },
  menuRows: [{ pageId: 'notifyListPage', textId: 'NOTIFIES', icon: 'icon-bell' }],
  additions: { map: 'PlacesOnMap' },
  skins: import.meta.glob<string>(
    [
      '/src/{core,products/corvane}/ui/{places,notifies}/**/*.html',
      '/src/core/layers/{zones,pois,trackers}/**/*.html',
    ],
    { query: '?raw', import: 'default', eager: true },
  ),
  texts: { ...texts, ...notifyTexts, ...notifyFormats },
  managers: {
    getZoneManager: (app) => setUp(new ZoneManager(), app),
    getPoiManager: (app) => setUp(new PoiManager(), app),
    getNotifyManager: (app) => setUp(new NotifyManager(), app),
  },
});
