import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';

export interface VehicleReviewEntry {
  technicalcontrolid: string | number;
  contractid?: string | number;
  issucceed?: boolean;
  regcode?: string;
  trackername?: string;
  /** In seconds, as `timeend` is, which is missing or 0 while the review is open. */
  timestart?: number;
  timeend?: number;
}

const NO_ENTRY: VehicleReviewEntry = { technicalcontrolid: '' };

/** An inspection of one vehicle that its driver carries out: open until it has an end. */
export class VehicleReview extends withGetters(NO_ENTRY, {
  getTechnicalControlId: 'technicalcontrolid',
  getContractId: 'contractid',
  getIsSucceed: 'issucceed',
  getRegCode: 'regcode',
  getTrackerName: 'trackername',
}) {
  static {
    Classes.createClass(VehicleReview, 'core.review.VehicleReview');
  }

  getTimeStart(): Date | undefined {
    return toDate(this.m_entry.timestart);
  }

  getTimeEnd(): Date | undefined {
    return toDate(this.m_entry.timeend);
  }

  loadFromData(entry: VehicleReviewEntry): void {
    this.m_entry = entry;
  }
}

export type IVehicleReview = VehicleReview;

const toDate = (seconds?: number): Date | undefined => (seconds ? new Date(seconds * 1000) : undefined);
