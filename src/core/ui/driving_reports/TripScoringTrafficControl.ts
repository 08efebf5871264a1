import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { Wait } from '#core/ui/common/Wait';

/** Two traffic lights: how the selected vehicle was driven on all its trips, and on the last ones. */
export class TripScoringTrafficControl extends BaseUIControl {
  static {
    Classes.createClass(TripScoringTrafficControl, 'core.ui.TripScoringTrafficControl');
  }

  private m_tracker: ITracker | null = null;

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.fill();
  }

  load(): Outcome<unknown[], RequestFailure> {
    const tracker = this.m_tracker!;
    return new Wait(this)
      .follow(appDomain.app.getVehicleScoreManager().load(tracker))
      .done(() => this.fill())
      .fail(() => {
        if (tracker === this.m_tracker) this.showLights(false);
      });
  }

  /** Whoever has shown a trip lets the lights follow; they tell of all trips. */
  setScoringDetails(): void {
    this.fill();
  }

  private fill(): void {
    const imei = this.m_tracker?.getImei();
    const score = imei ? appDomain.app.getVehicleScoreManager().getScore(imei) : undefined;
    this.showLights(true);
    this.setLight('total', score?.getTotalScoreColor());
    this.setLight('last', score?.getLast20TripsColor());
  }

  private showLights(visible: boolean): void {
    this.ui('tripScoringTrafficContainerInner')!.setVisible(visible);
    this.ui('noDataScoringContainerTraffic')!.setVisible(!visible);
  }

  private setLight(name: 'total' | 'last', color = 'none'): void {
    const word = Strings.get(`TRAFFIC_LIGHT_${color.replace(/\d$/, '').toUpperCase()}`);
    this.jq(`${name}ScoreTraffic`).attr({ color, 'aria-label': word || Strings.get('SCORE_NO_DATA') });
    this.jq(`${name}ScoreLabel`).attr('data-color', color);
  }
}

export type ITripScoringTrafficControl = TripScoringTrafficControl;
