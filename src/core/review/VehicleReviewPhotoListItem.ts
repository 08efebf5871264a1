import { Classes } from '#core/system/Classes';
import { withGetters } from '#core/utils/withGetters';

export interface VehicleReviewPhotoListItemEntry {
  id: string | number;
  name?: string;
  description?: string;
  /** Null while the photo is missing. */
  value?: unknown;
  /** Of the stored picture. */
  guid?: string | null;
  /** Names the picture that shows what to photograph. */
  codename?: string;
}

const NO_ENTRY: VehicleReviewPhotoListItemEntry = { id: '' };

/** One photo that a review asks for. */
export class VehicleReviewPhotoListItem extends withGetters(NO_ENTRY, {
  getId: 'id',
  getName: 'name',
  getDescription: 'description',
  getValue: 'value',
  getGuid: 'guid',
  getCodeName: 'codename',
}) {
  static {
    Classes.createClass(VehicleReviewPhotoListItem, 'core.review.VehicleReviewPhotoListItem');
  }

  loadFromData(entry: VehicleReviewPhotoListItemEntry): void {
    this.m_entry = entry;
  }
}

export type IVehicleReviewPhotoListItem = VehicleReviewPhotoListItem;
