import { ZoneManager } from '#core/zones/ZoneManager';
import { addFeature } from '#products/corvane/features/addFeature';
import { texts } from './texts';

import.meta.glob(
  [
    '/src/{core,products/corvane}/ui/{places,notifies}/**/*.{ts,css}',
    '/src/core/layers/{zones,pois,trackers}/**/*.{ts,css}',
    '!**/*.{test,fixture}.ts',
  ],
  { eager: true },
);

/** Zones, places and all vehicles on the map, and rules by which the service tells of what happens there. */
addFeature({
  skins: import.meta.glob<string>(
    [
      '/src/{core,products/corvane}/ui/{places,notifies}/**/*.html',
      '/src/core/layers/{zones,pois,trackers}/**/*.html',
    ],
    { query: '?raw', import: 'default', eager: true },
  ),
  texts,
  managers: {
    getZoneManager: (app) => {
      const manager = new ZoneManager();
      manager.setParams({ user: app.getUser() });
      return manager;
    },
  },
});
