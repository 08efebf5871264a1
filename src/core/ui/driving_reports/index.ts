import { ScorePeriodReportManager } from '#core/scoring/report/ScorePeriodReportManager';
import { ScoreManager } from '#core/scoring/trips/ScoreManager';
import { appDomain } from '#core/system/appDomain';
import { texts } from './texts';

declare module '#core/application/IApplication' {
  interface IApplication {
    getVehiclePeriodReportManager(): ScorePeriodReportManager;
    getVehicleScoreManager(): ScoreManager;
  }
}

/** Reports of driving for a product that has a page for them: it loads this module behind its entrance. */

import.meta.glob(['./*.{ts,css,html}', '!./*.test.ts'], { eager: true });
appDomain.strings = { ...texts, ...appDomain.strings };
appDomain.app.addManagers({
  getVehiclePeriodReportManager: () => new ScorePeriodReportManager(),
  getVehicleScoreManager: () => new ScoreManager(),
});
