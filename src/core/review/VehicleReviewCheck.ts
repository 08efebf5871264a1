import type { HashTableCollection } from '#core/collections/HashTableCollection';
import { Classes } from '#core/system/Classes';
import type { Listed } from '#core/utils/toList';
import { ReviewGroup, type ReviewGroupEntry } from './ReviewGroup';
import {
  VehicleReviewCheckListItem,
  type VehicleReviewCheckListItemEntry,
} from './VehicleReviewCheckListItem';

export interface VehicleReviewCheckEntry extends ReviewGroupEntry {
  checklist?: Listed<VehicleReviewCheckListItemEntry>;
}

/** A check list of a review. */
export class VehicleReviewCheck extends ReviewGroup<
  VehicleReviewCheckListItemEntry,
  VehicleReviewCheckListItem
> {
  static {
    Classes.createClass(VehicleReviewCheck, 'core.review.VehicleReviewCheck');
  }

  getCheckList(): HashTableCollection<VehicleReviewCheckListItem> {
    return this.m_items;
  }

  loadFromData(entry: VehicleReviewCheckEntry): void {
    this.load(entry, entry.checklist);
  }

  protected makeItem(): VehicleReviewCheckListItem {
    return new VehicleReviewCheckListItem();
  }
}

export type IVehicleReviewCheck = VehicleReviewCheck;
