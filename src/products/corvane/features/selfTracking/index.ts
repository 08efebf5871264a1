import { DrivingStyle, type IDrivingStyle } from '#core/self_tracking/driving/DrivingStyle';
import type { ISelfTracker } from '#core/self_tracking/ISelfTracker';
import { SelfTracker } from '#core/self_tracking/SelfTracker';
import { shareSettings } from '#core/self_tracking/shareSettings';
import { AccEventCollector, type IAccEventCollector } from '#core/self_tracking/v1/AccEventCollector';
import { appDomain } from '#core/system/appDomain';
import { addFeature } from '#products/corvane/features/addFeature';
import { texts } from './texts';

declare module '#core/application/IApplication' {
  interface IApplication {
    getSelfTracker(): ISelfTracker;
    /** It watches the phone's own axes, whoever holds it. */
    getAccEventCollector(): IAccEventCollector;
    getDrivingStyle(): IDrivingStyle;
  }
}

// What draws the charts comes with the page that shows one.
import.meta.glob(
  [
    '/src/{core,products/corvane}/ui/self_tracking/**/*.{ts,css,html}',
    '/src/core/ui/devices/pod/{LogStorageControl.ts,logStorageControl.html}',
    '!/src/core/ui/self_tracking/driving/EventChart.ts',
    '!**/*.test.ts',
  ],
  { eager: true },
);

const { app } = appDomain;

/** The phone itself measures how its user drives. */
addFeature({
  pages: {
    selfTrackerPage: 'SelfTracker',
    selfSensorSettingsPage: 'SelfSensorSettings',
    accEventsPage: 'AccEvents',
    v1AccEventSettingsPage: 'V1AccEventSettings',
    drivingStylePage: 'DrivingStyle',
    accEventSettingsPage: 'V2AccEventSettings',
  },
  menuRows: [
    { pageId: 'drivingStylePage', textId: 'DRIVING_STYLE_ROW', icon: 'icon-steering-wheel' },
    { pageId: 'accEventsPage', textId: 'ACC_EVENTS_ROW', icon: 'icon-device-mobile-vibration' },
    { pageId: 'selfTrackerPage', textId: 'SELF_TRACKER_ROW', icon: 'icon-device-mobile' },
  ],
  texts,
  lastingManagers: {
    getSelfTracker: () => new SelfTracker(),
    getAccEventCollector: () => {
      const collector = new AccEventCollector();
      collector.setParams({ selfTracker: app.getSelfTracker() });
      return collector;
    },
    getDrivingStyle: () => new DrivingStyle({ selfTracker: app.getSelfTracker() }),
  },
});

// They are made at once: what an earlier run left in their logs goes to the service by itself.
shareSettings(app.getAccEventCollector(), app.getDrivingStyle().getAccEventCollector());
