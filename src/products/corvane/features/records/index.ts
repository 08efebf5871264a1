import { AnyCrashManager } from '#core/crash/AnyCrashManager';
import { LumbraDevice } from '#core/lumbra_binding/LumbraDevice';
import { ModesManager } from '#core/modes/ModesManager';
import { RefuelManager } from '#core/refuel/RefuelManager';
import { VehicleReviewManager } from '#core/review/VehicleReviewManager';
import { TrackerPositionManager } from '#core/routes/crm/TrackerPositionManager';
import { SensorManager } from '#core/sensors/crm/SensorManager';
import { addFeature } from '#products/corvane/features/addFeature';
import { texts } from './texts';

declare module '#core/application/IApplication' {
  interface IApplication {
    getCrashManager(): AnyCrashManager;
    getLumbraDevice(): LumbraDevice;
    getModesManager(): ModesManager;
    getRefuelingManager(): RefuelManager;
    getSensorCrmManager(): SensorManager;
    getTrackerPositionManager(): TrackerPositionManager;
    getVehicleReviewManager(): VehicleReviewManager;
  }
}

import.meta.glob(
  [
    '/src/{core,products/corvane}/ui/{records,review,crash,parking,refueling,lumbra_binding}/**/*.{ts,css,html}',
    '!**/*.{test,fixture}.ts',
  ],
  { eager: true },
);

/** What a driver notes about his vehicle with the service: its reviews, refuellings, crashes and the like. */
addFeature({
  pages: {
    crashListPage: 'CrashList',
    crashDescriptionPage: 'CrashDescription',
    refuelingListPage: 'RefuelingList',
    refuelingInfoPage: 'RefuelingInfo',
    refuelingReportPage: 'RefuelingReport',
    tagBindingPage: 'TagBinding',
    vehicleModesPage: 'VehicleModes',
    vehicleSensorsPage: 'VehicleSensors',
    sensorEditWithPhotoPage: 'SensorEditWithPhoto',
    dashboardPage: 'Dashboard',
    reviewListPage: 'review.ReviewList',
    vehicleReviewPreviewPage: 'review.VehicleReviewPreview',
    vehicleReviewPage: 'review.VehicleReview',
    vehicleReviewCheckListPage: 'review.VehicleReviewCheckList',
    vehicleReviewSinglePhotoPage: 'review.VehicleReviewSinglePhoto',
    vehicleReviewMultiplePhotoPage: 'review.VehicleReviewMultiplePhoto',
  },
  menuRows: [{ pageId: 'dashboardPage', textId: 'RECORDS', icon: 'icon-clipboard-list' }],
  texts,
  managers: {
    getCrashManager: () => new AnyCrashManager(),
    getLumbraDevice: () => new LumbraDevice(),
    getModesManager: () => new ModesManager(),
    getRefuelingManager: () => new RefuelManager(),
    getSensorCrmManager: () => new SensorManager(),
    getTrackerPositionManager: () => new TrackerPositionManager(),
    getVehicleReviewManager: () => new VehicleReviewManager(),
  },
});
