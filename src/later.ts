import './products/corvane/skins/styles/later.css';
import './core/resources/defaultStrings';
import './core/resources/imageTable';
import { AccessLogManager } from '#core/access/AccessLogManager';
import { Consts } from '#core/consts/Consts';
import { MessageManager } from '#core/messages/MessageManager';
import { PasswordLifeTimeManager } from '#core/privacy_settings/PasswordLifeTimeManager';
import { CurrentRouteManager } from '#core/routes/CurrentRouteManager';
import { HistoryRouteManager } from '#core/routes/HistoryRouteManager';
import { ScoreCrmManager } from '#core/scoring/crm/ScoreCrmManager';
import { ScorePeriodReportCrmManager } from '#core/scoring/crm/ScorePeriodReportCrmManager';
import { ScoreReportCrmManager } from '#core/scoring/report/ScoreReportCrmManager';
import { ScoreReportManager } from '#core/scoring/report/ScoreReportManager';
import { SensorManager } from '#core/sensors/SensorManager';
import { appDomain } from '#core/system/appDomain';
import { PushManagerFactory } from '#core/system/push/PushManagerFactory';
import { CommandManager } from '#core/trackers/commands/user/CommandManager';
import { EventLogManager } from '#core/trackers/log/EventLogManager';
import { prepareIcons } from '#core/ui/common/more/prepareIcons';
import { MeasurementManager } from '#core/utils/measurement/MeasurementManager';
import { loadFeatures } from '#products/corvane/features/loadFeatures';

/** Everything behind the entrance: the application loads it while its user signs in. */

import.meta.glob(
  [
    './{core,products/corvane}/ui/{account,common/more,log,main_menu,map,messages,pickers}/**/*.{ts,css,html}',
    './{core,products/corvane}/ui/{restore_password,scoring,sensors,support,trackers,trip_events}/**/*.{ts,css,html}',
    './products/corvane/ui/common/**/*.{ts,css,html}',
    '!./**/*.test.ts',
    '!./**/*.fixture.ts',
  ],
  { eager: true },
);

const { app } = appDomain;

app.addManagers({
  getAccessLogManager: () => new AccessLogManager(),
  getCommandManager: () => new CommandManager(),
  getCurrentRouteManager: () => {
    const manager = new CurrentRouteManager();
    app.getTrackerManager().setParams({ currentRouteManager: manager });
    return manager;
  },
  getEventLogManager: () => new EventLogManager(),
  getHistoryRouteManager: () => new HistoryRouteManager(),
  getPasswordLifeTimeManager: () => new PasswordLifeTimeManager(),
  getSensorManager: () => new SensorManager(),
  getVehicleReportManager: () => new ScoreReportManager(),
  getMessageManager: () => {
    const manager = new MessageManager();
    manager.setTracker(app.getTracker());
    manager.setAutoUnreadReload(true);
    return manager;
  },
});
app.addLastingManagers({
  getMeasurementManager: () => MeasurementManager.createInstance(),
  getPushManager: () => PushManagerFactory.createInstance(),
  getScorePeriodReportManager: () => new ScorePeriodReportCrmManager(),
  getScoreReportManager: () => new ScoreReportCrmManager(),
  getTripScoreManager: () => new ScoreCrmManager(),
});
// It registers the phone at each sign-in by itself.
app.getPushManager();
await loadFeatures();
Consts.tellUnread();
prepareIcons();
