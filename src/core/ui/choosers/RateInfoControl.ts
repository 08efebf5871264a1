import { RateEvent } from '#core/rates/events/RateEvent';
import type { IRateManager } from '#core/rates/IRateManager';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** A vehicle's present tariff, with a button to change it, which works while the service is there. */
export class RateInfoControl extends BaseUIControl {
  static {
    Classes.createClass(RateInfoControl, 'core.ui.RateInfoControl');
  }

  private m_tracker: ITracker | null = null;
  private m_rateManager?: IRateManager;

  private readonly m_onRatesUpdated = () => this.fill();

  override onCreated(): void {
    super.onCreated();
    this.followManager(appDomain.app.getRateManager());
  }

  /** A renewed sign-in may have brought another manager since the last visit. */
  override notifyParentShow(): void {
    super.notifyParentShow();
    this.followManager(appDomain.app.getRateManager());
  }

  override remove(): void {
    this.followManager(undefined);
    super.remove();
  }

  setTracker(tracker: ITracker | null): void {
    this.m_tracker = tracker;
    this.fill();
  }

  private followManager(manager: IRateManager | undefined): void {
    this.m_rateManager?.off(RateEvent.RATES_UPDATED, this.m_onRatesUpdated);
    this.m_rateManager = manager;
    manager?.on(RateEvent.RATES_UPDATED, this.m_onRatesUpdated);
    this.fill();
  }

  private fill(): void {
    const rate = this.m_rateManager?.getEnabledRate(this.m_tracker);
    const nextPeriod = rate?.getNextPeriodStart();
    const isOnline = appDomain.app.getUser().getUserLoader().getIsOnline();
    this.jq('rateNameLabel').text(rate?.getName() ?? '');
    this.ui('rateChangeButton')!.setDisabled(!rate || !isOnline);
    this.jq('nextPeriodLabel').text(nextPeriod ?? '');
    this.ui('nextPeriodContainer')!.setVisible(Boolean(nextPeriod));
  }
}

export type IRateInfoControl = RateInfoControl;
