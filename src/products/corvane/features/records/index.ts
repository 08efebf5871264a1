import { AnyCrashManager } from '#core/crash/AnyCrashManager';
import { ModesManager } from '#core/modes/ModesManager';
import { RefuelManager } from '#core/refuel/RefuelManager';
import { VehicleReviewManager } from '#core/review/VehicleReviewManager';
import { addFeature } from '#products/corvane/features/addFeature';
import { texts } from './texts';

declare module '#core/application/IApplication' {
  interface IApplication {
    getCrashManager(): AnyCrashManager;
    getModesManager(): ModesManager;
    getRefuelingManager(): RefuelManager;
    getVehicleReviewManager(): VehicleReviewManager;
  }
}

import.meta.glob(
  [
    '/src/{core,products/corvane}/ui/{records,review,crash,parking,refueling,lumbra_binding}/**/*.{ts,css}',
    '/src/core/ui/*.ts',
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
    vehicleModesPage: 'VehicleModes',
    dashboardPage: 'Dashboard',
    reviewListPage: 'review.ReviewList',
    vehicleReviewPreviewPage: 'review.VehicleReviewPreview',
    vehicleReviewPage: 'review.VehicleReview',
    vehicleReviewCheckListPage: 'review.VehicleReviewCheckList',
    vehicleReviewSinglePhotoPage: 'review.VehicleReviewSinglePhoto',
    vehicleReviewMultiplePhotoPage: 'review.VehicleReviewMultiplePhoto',
  },
  menuRows: [{ pageId: 'dashboardPage', textId: 'RECORDS', icon: 'icon-clipboard-list' }],
  skins: import.meta.glob<string>(
    [
      '/src/{core,products/corvane}/ui/{records,review,crash,parking,refueling,lumbra_binding}/**/*.html',
      '/src/core/ui/*.html',
    ],
    { query: '?raw', import: 'default', eager: true },
  ),
  texts,
  managers: {
    getCrashManager: () => new AnyCrashManager(),
    getModesManager: () => new ModesManager(),
    getRefuelingManager: () => new RefuelManager(),
    getVehicleReviewManager: () => new VehicleReviewManager(),
  },
});
