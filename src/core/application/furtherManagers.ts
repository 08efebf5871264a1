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
  getAdminCommandManager: () => {
    const manager = new CommandManager();
    manager.setParams({ user: app.getUser(), trackerManager: app.getTrackerManager() });
    return manager;
  },
  getScoreStatReportManager: () => new ScoreStatReportManager(),
  getTrackerProfileManager: () => {
    const manager = new TrackerProfileManager();
    manager.setParams({ user: app.getUser() });
    return manager;
  },
});
app.addLastingManagers({
  getMergedTripScoreManager: () => new ScoreCrmScoringManager(),
  getMileageManager: () => new MileageManager(),
});
