import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';

export interface VehicleReviewCheckListItemEntry {
  id: string | number;
  name?: string;
  description?: string;
  /** Null while nobody has answered. */
  value?: boolean | null;
}

const NO_ENTRY: VehicleReviewCheckListItemEntry = { id: '' };

/** One thing to check: it is in order or not. */
export class VehicleReviewCheckListItem extends withGetters(NO_ENTRY, {
  getId: 'id',
  getName: 'name',
  getDescription: 'description',
}) {
  static {
    Classes.createClass(VehicleReviewCheckListItem, 'core.review.VehicleReviewCheckListItem');
  }

  private m_value?: boolean | null;

  getValue(): boolean | null | undefined {
    return this.m_value;
  }

  /** Keeps an answer until it is sent. */
  setValue(value: boolean): void {
    this.m_value = value;
  }

  loadFromData(entry: VehicleReviewCheckListItemEntry): void {
    this.m_entry = entry;
    this.m_value = entry.value;
  }
}

export type IVehicleReviewCheckListItem = VehicleReviewCheckListItem;
