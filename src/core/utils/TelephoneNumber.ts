import { type Outcome, rejected, resolved } from '#core/base/Deferred';
import { Classes } from '#core/system/Classes';
import { readSim } from '#platform/device';

interface SimInfo {
  number: string;
  simSerial: string;
}

/** The number and the serial of the phone's SIM card. */
export class TelephoneNumber {
  static {
    Classes.createClass(TelephoneNumber, 'core.utils.TelephoneNumber');
  }

  /** Rejected where the phone has no SIM card or doesn't tell. */
  static get(): Outcome<[SimInfo], []> {
    const sim = readSim();
    return sim ? resolved(sim) : rejected();
  }
}
