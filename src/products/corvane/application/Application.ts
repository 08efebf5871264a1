import { BaseApplication } from '#core/application/BaseApplication';
import { ApplicationEvent } from '#core/application/IApplication';
import type { UserChangeOptions } from '#core/application/UserChangeOptions';
import type { IMessageManager } from '#core/messages/IMessageManager';
import { PolicyManager } from '#core/policies/PolicyManager';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { isCovered, onPause, onResume } from '#platform/lifecycle';
import type { IUIManager } from '#products/corvane/ui/IUIManager';
import './IApplication';

/** The product's application object: it owns every manager, and knows which tracker the user has selected. */
export class Application extends BaseApplication {
  static {
    Classes.createClass(Application, 'products.corvane.application.Application');
  }

  /** It comes with the pages behind the entrance. */
  declare getMessageManager?: () => IMessageManager;

  private m_tracker: ITracker | null = null;

  constructor() {
    super();
    this.addManagers({ getPolicyManager: () => new PolicyManager() });
    const onChange = () => this.trigger(ApplicationEvent.BACKGROUND_MODE_CHANGED);
    onPause(onChange);
    onResume(onChange);
  }

  override getUIManager(): IUIManager {
    return this.m_uiManager as IUIManager;
  }

  getIsBackgroundModeActive(): boolean {
    return isCovered();
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.getMessageManager?.().setTracker(tracker);
    this.trigger(ApplicationEvent.TRACKER_CHANGED, tracker);
  }

  override changeUser(options?: UserChangeOptions): void {
    const isGuest = this.m_user.getUserLoader().getIsGuest();
    if (!options?.keepPin) this.m_pinManager.clearPin();
    super.changeUser(isGuest ? { ...options, keepUserCache: true } : options);
  }

  protected override doInit(): void {
    super.doInit();
    this.setCreated();
  }

  protected override doInitManagers(options: UserChangeOptions = {}): void {
    super.doInitManagers(options);
    this.m_user.getUserLoader().setLoadAfterAuthorize(true);
    if (options.createNewUser !== false) this.setTracker(null);
    this.m_trackerManager.getTrackers().onCBChange(() => this.selectTrackerAgain());
    this.selectTrackerAgain();
  }

  /** An account load, and a new tracker manager, may bring another record of the selected tracker, or none. */
  private selectTrackerAgain(): void {
    const tracker = this.m_tracker && this.m_trackerManager.getTrackers().getItem(this.m_tracker.getImei());
    this.setTracker(tracker ?? null);
  }
}
