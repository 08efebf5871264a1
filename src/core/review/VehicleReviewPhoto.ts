import type { HashTableCollection } from '#core/collections/HashTableCollection';
import { Classes } from '#core/system/Classes';
import type { Listed } from '#core/utils/toList';
import { getNext } from './getNext';
import { ReviewGroup, type ReviewGroupEntry } from './ReviewGroup';
import {
  VehicleReviewPhotoListItem,
  type VehicleReviewPhotoListItemEntry,
} from './VehicleReviewPhotoListItem';

export interface VehicleReviewPhotoEntry extends ReviewGroupEntry {
  photolist?: Listed<VehicleReviewPhotoListItemEntry>;
}

/** Photos that belong together in a review. */
export class VehicleReviewPhoto extends ReviewGroup<
  VehicleReviewPhotoListItemEntry,
  VehicleReviewPhotoListItem
> {
  static {
    Classes.createClass(VehicleReviewPhoto, 'core.review.VehicleReviewPhoto');
  }

  getPhotoList(): HashTableCollection<VehicleReviewPhotoListItem> {
    return this.m_items;
  }

  removePhotoListItem(id: string | number): void {
    this.m_items.removeItem(id);
  }

  getNextPhotoDescriptionData(prev?: VehicleReviewPhotoListItem): VehicleReviewPhotoListItem | undefined {
    return getNext(this.m_items, prev);
  }

  loadFromData(entry: VehicleReviewPhotoEntry): void {
    this.load(entry, entry.photolist);
  }

  protected makeItem(): VehicleReviewPhotoListItem {
    return new VehicleReviewPhotoListItem();
  }
}

export type IVehicleReviewPhoto = VehicleReviewPhoto;
