import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IRate } from '#core/rates/IRate';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { UIEvents } from '#core/ui/common/events/UIEvents';
import type { List } from '#core/ui/common/List';
import type { Notice } from '#core/ui/common/Notice';

/**
 * Lets the user give a vehicle another of its tariffs. Its element tells of the switch by "BEGIN_RATE_SWITCHING",
 * and of its end by "END_RATE_SWITCHING" with whether it succeeded; whoever hears that loads the tariffs again.
 */
export class RateChooserControl extends BaseUIControl {
  static {
    Classes.createClass(RateChooserControl, 'core.ui.RateChooserControl');
  }

  private m_tracker: ITracker | null = null;

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer((rate, $row) => void $row.find('#name').text(rate.getName() ?? ''));
    list.onChosen((rate) => this.onRateSelected(rate));
    this.fill();
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.fill();
  }

  loadFullRates(): Outcome<[], RequestFailure | []> {
    return appDomain.app
      .getRateManager()
      .loadFull()
      .done(() => this.fill());
  }

  private fill(): void {
    const manager = appDomain.app.getRateManager();
    const enabled = manager.getEnabledRate(this.m_tracker);
    const others = manager.getRates(this.m_tracker)?.filter((rate) => rate !== enabled) ?? [];
    this.getList().setDataProvider(others);
    if (this.m_tracker && !others.length) this.ui<Notice>('notice')!.tell();
    else this.ui('notice')!.setVisible(false);
  }

  private onRateSelected(rate: IRate): void {
    const tracker = this.m_tracker;
    const description = rate.getDescriptor().getDescription();
    const question = fill('RATE_SWITCH_TEMPLATE', {
      name: rate.getName(),
      desc: description && `(${description})`,
    });
    const { app } = appDomain;
    app
      .getUIManager()
      .confirm(question, Strings.get('WARNING'))
      .done(() => {
        this.trigger(UIEvents.BEGIN_RATE_SWITCHING);
        app
          .getRateManager()
          .switchEnabledRate(tracker, rate)
          .done(() => this.trigger(UIEvents.END_RATE_SWITCHING, [true]))
          .fail(() => this.trigger(UIEvents.END_RATE_SWITCHING, [false]));
      });
  }

  private getList(): List<IRate> {
    return this.ui<List<IRate>>('list')!;
  }
}

export type IRateChooserControl = RateChooserControl;
