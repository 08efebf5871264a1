import { ScoreCrmScoringManager } from '#core/scoring/crm/ScoreCrmScoringManager';
import { MileageManager } from '#core/scoring/MileageManager';
import { ScoreStatReportManager } from '#core/scoring/report/ScoreStatReportManager';
import { appDomain } from '#core/system/appDomain';
import { CommandManager } from '#core/trackers/commands/admin/CommandManager';
import { TrackerProfileManager } from '#core/trackers/profiles/TrackerProfileManager';

declare module './IApplication' {
  interface IApplication {
    getAdminCommandManager(): CommandManager;
    getMergedTripScoreManager(): ScoreCrmScoringManager;
    getMileageManager(): MileageManager;
    getScoreStatReportManager(): ScoreStatReportManager;
    getTrackerProfileManager(): TrackerProfileManager;
  }
}

/** Managers for products that have pages for them: such a product loads this module behind its entrance. */

const { app } = appDomain;

app.addManagers({
  getAdminCommandManager: () => new CommandManager(),
  getScoreStatReportManager: () => new ScoreStatReportManager(),
  getTrackerProfileManager: () => new TrackerProfileManager(),
});
app.addLastingManagers({
  getMergedTripScoreManager: () => new ScoreCrmScoringManager(),
  getMileageManager: () => new MileageManager(),
});
