import type { IAccessLogManager } from '#core/access/IAccessLogManager';
import type { IMessageManager } from '#core/messages/IMessageManager';
import type { IPolicyManager } from '#core/policies/IPolicyManager';
import type { IPasswordLifeTimeManager } from '#core/privacy_settings/IPasswordLifeTimeManager';
import type { ICurrentRouteManager } from '#core/routes/ICurrentRouteManager';
import type { IHistoryRouteManager } from '#core/routes/IHistoryRouteManager';
import type { IScoreCrmManager } from '#core/scoring/crm/ScoreCrmManager';
import type { IScorePeriodReportCrmManager } from '#core/scoring/crm/ScorePeriodReportCrmManager';
import type { IScoreReportCrmManager } from '#core/scoring/report/ScoreReportCrmManager';
import type { IScoreReportManager } from '#core/scoring/report/ScoreReportManager';
import type { ISensorManager } from '#core/sensors/ISensorManager';
import type { IPushManager } from '#core/system/push/IPushManager';
import type { ICommandManager } from '#core/trackers/commands/user/ICommandManager';
import type { ITracker } from '#core/trackers/ITracker';
import type { IEventLogManager } from '#core/trackers/log/IEventLogManager';
import type { IUIManager } from '#products/corvane/ui/IUIManager';

export type { IApplication } from '#core/application/IApplication';

declare module '#core/application/IApplication' {
  interface IApplication {
    getUIManager(): IUIManager;
    getPushManager(): IPushManager;
    getIsBackgroundModeActive(): boolean;

    // What is known of the driving; it is emptied when another vehicle is selected.
    getTripScoreManager(): IScoreCrmManager;
    getScoreReportManager(): IScoreReportCrmManager;
    getScorePeriodReportManager(): IScorePeriodReportCrmManager;

    /** How vehicles were driven as the scoring service sees it. */
    getVehicleReportManager(): IScoreReportManager;

    /** Selects a tracker, or none, and tells of it by "TRACKER_CHANGED". */
    setTracker(tracker: ITracker | null): void;

    // Those of the present user: a change of user replaces them.
    getAccessLogManager(): IAccessLogManager;
    getCommandManager(): ICommandManager;
    getCurrentRouteManager(): ICurrentRouteManager;
    getEventLogManager(): IEventLogManager;
    getHistoryRouteManager(): IHistoryRouteManager;
    getMessageManager(): IMessageManager;
    getPasswordLifeTimeManager(): IPasswordLifeTimeManager;
    getPolicyManager(): IPolicyManager;
    getSensorManager(): ISensorManager;
  }
}
