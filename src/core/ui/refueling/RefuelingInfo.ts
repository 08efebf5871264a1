import type { Outcome } from '#core/base/Deferred';
import type { Refueling } from '#core/refuel/Refueling';
import { dateFormat } from '#core/resources/dateFormats';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import type { PageMove } from '#core/ui/common/IPage';
import { Page } from '#core/ui/common/Page';
import { shortenFractions } from '#core/utils/shortenFractions';

/** The screen with all that is known of one refuelling. */
export class RefuelingInfo extends Page {
  static {
    Classes.createClass(RefuelingInfo, 'core.ui.RefuelingInfo');
  }

  private m_refueling?: Refueling;

  /** Whoever opens the page hands the refuelling over first. */
  setRefuelingInfo(refueling: Refueling): void {
    this.m_refueling = refueling;
  }

  protected override getTopic(): unknown {
    return this.m_refueling;
  }

  override doActivate(move: PageMove): Outcome {
    this.fill(this.m_refueling!);
    return super.doActivate(move);
  }

  private fill(refueling: Refueling): void {
    const show = (id: string, text = '') => this.jq(id).text(shortenFractions(text));
    show('fuelName', refueling.getFuelName());
    show('fuelAmount', refueling.getFuelAmount());
    show('fuelCostValue', refueling.getFuelCost());
    show('fuelConsumptionValue', computePrice(refueling));
    show('fuelDateTimeValue', writeTime(refueling.getTime()));
    show('trackerNameValue', refueling.getTrackerName());
    show('addressValue', refueling.getAddress() || Strings.get('ADDRESS_NOT_DEFINED'));
  }
}

const writeTime = dateFormat('REFUELING_TIME_TEMPLATE');

/** Of one unit; without an amount nothing can be said but what the service says. */
function computePrice(refueling: Refueling): string | undefined {
  const price = Number(refueling.getFuelCost()) / Number(refueling.getFuelAmount());
  return Number.isFinite(price) ? price.toFixed(2) : refueling.getFuelPrice();
}

export type IRefuelingInfo = RefuelingInfo;
