import type { Outcome } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { updateRecords } from '#core/collections/updateRecords';
import { Consts } from '#core/consts/Consts';
import { hvAjax, type Request } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { ResServer, type Upload } from '#core/net/ResServer';
import { urls } from '#core/net/urls';
import { whileWanted } from '#core/net/whileWanted';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { ITracker } from '#core/trackers/ITracker';
import { whileSelected } from '#core/trackers/whileSelected';
import type { IUser } from '#core/user/IUser';
import { OwnedManager } from '#core/user/OwnedManager';
import { Task } from '#core/utils/Task';
import { type Listed, toList } from '#core/utils/toList';
import { getNext } from './getNext';
import type { ReviewGroupEntry } from './ReviewGroup';
import { VehicleReview, type VehicleReviewEntry } from './VehicleReview';
import { VehicleReviewCheck, type VehicleReviewCheckEntry } from './VehicleReviewCheck';
import { VehicleReviewEvents } from './VehicleReviewEvents';
import { VehicleReviewPhoto, type VehicleReviewPhotoEntry } from './VehicleReviewPhoto';

export interface VehicleReviewListReply {
  technicalcontrols?: Listed<VehicleReviewEntry>;
}

export interface VehicleReviewDetailsReply {
  technicalchecks?: Listed<VehicleReviewCheckEntry>;
  technicalphotos?: Listed<VehicleReviewPhotoEntry>;
}

interface StatusReply {
  technicalcontrolneed: boolean;
}

type ReviewId = string | number;

type Reviews = Map<string, VehicleReview>;

const knownReviews = new WeakMap<IUser, Reviews>();

/**
 * Every review that a user has seen listed: the list itself goes when one of them is opened, and the manager when its
 * user is signed in again.
 */
function getKnownReviews(user: IUser): Reviews {
  const reviews = knownReviews.get(user) ?? new Map();
  knownReviews.set(user, reviews);
  return reviews;
}

/** The reviews of all vehicles of the account, and what one of them asks for. */
export class VehicleReviewManager extends OwnedManager {
  static {
    Classes.createClass(VehicleReviewManager, 'core.review.VehicleReviewManager');
  }

  static readonly VEHICLE_REVIEW_OPTIONS = { vehicleReviewReloadTimeout: 3 * 60 * 1000 };

  static {
    Consts.copyTo(VehicleReviewManager);
  }

  private m_reviews = new HashTableCollection<VehicleReview>();
  private readonly m_known = getKnownReviews(appDomain.app.getUser());
  private m_checks = new HashTableCollection<VehicleReviewCheck>();
  private m_openChecks = new HashTableCollection<VehicleReviewCheck>();
  private m_photos = new HashTableCollection<VehicleReviewPhoto>();
  private m_openPhotos = new HashTableCollection<VehicleReviewPhoto>();
  private m_lastDetails?: object;
  private m_status: boolean | null = false;
  private m_tracker: ITracker | null = null;
  private readonly m_statusTask = new Task({
    func: () => this.requestStatus(),
    timeout: VehicleReviewManager.VEHICLE_REVIEW_OPTIONS.vehicleReviewReloadTimeout,
  });

  override release(): void {
    super.release();
    this.stopAutoReloadVehicleReview();
  }

  load(): Outcome<[], RequestFailure> {
    const request = this.askService<VehicleReviewListReply>(urls.VEHICLE_REVIEW_LIST_GET_URL, undefined, {
      dataType: 'json',
    });
    return request.then(({ technicalcontrols }) => {
      updateRecords(this.m_reviews, toList(technicalcontrols), {
        getKey: ({ technicalcontrolid }) => technicalcontrolid,
        make: () => new VehicleReview(),
      });
      for (const review of this.m_reviews.toArray())
        this.m_known.set(String(review.getTechnicalControlId()), review);
    });
  }

  getVehicleReviewList(): HashTableCollection<VehicleReview> {
    return this.m_reviews;
  }

  /** Loads what a review asks for. Of several such loads the latest counts. */
  getVehicleReviewDetails(reviewId: ReviewId): Outcome<[], RequestFailure> {
    const load = {};
    this.m_lastDetails = load;
    const request = this.ask<VehicleReviewDetailsReply>(urls.TECHNICAL_CONTROL_STATUS_GET_URL, reviewId);
    return whileWanted(request, () => load === this.m_lastDetails).then(
      ({ technicalphotos, technicalchecks }) => {
        this.m_reviews = new HashTableCollection();
        this.m_photos = makeGroups(technicalphotos, () => new VehicleReviewPhoto());
        this.m_openPhotos = leaveOpen(this.m_photos);
        this.m_checks = makeGroups(technicalchecks, () => new VehicleReviewCheck());
        this.m_openChecks = leaveOpen(this.m_checks);
      },
    );
  }

  getVehicleReviewChecksList(): HashTableCollection<VehicleReviewCheck> {
    return this.m_checks;
  }

  getVehicleReviewChecksPagesList(): HashTableCollection<VehicleReviewCheck> {
    return this.m_openChecks;
  }

  getVehicleReviewPhotosList(): HashTableCollection<VehicleReviewPhoto> {
    return this.m_photos;
  }

  getVehicleReviewPhotosPagesList(): HashTableCollection<VehicleReviewPhoto> {
    return this.m_openPhotos;
  }

  getNextCheckPageData(prev?: VehicleReviewCheck): VehicleReviewCheck | undefined {
    return getNext(this.m_openChecks, prev);
  }

  getNextPhotoPageData(prev?: VehicleReviewPhoto): VehicleReviewPhoto | undefined {
    return getNext(this.m_openPhotos, prev);
  }

  removeVehicleReviewChecksPagesListItem(codeName: string): void {
    this.m_openChecks.removeItem(codeName);
  }

  getChecksIsStarted(): boolean {
    return this.m_openChecks.getLength() < this.m_checks.getLength();
  }

  getPhotosIsStarted(): boolean {
    return this.m_openPhotos.getLength() < this.m_photos.getLength();
  }

  /** Sends the answers of a check list. */
  technicalControlChecksSet(
    reviewId: ReviewId,
    checks: readonly { id: string | number; value: boolean }[],
  ): Outcome<[], RequestFailure> {
    const fields = { sessionid: getSessionId(), ...this.describe(reviewId) };
    const query = new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)]));
    const request = hvAjax<StatusReply>(`${urls.TECHNICAL_CONTROL_CHECKS_SET_URL}?${query}`, {
      type: 'POST',
      dataType: 'json',
      keepClear: true,
      data: JSON.stringify({ checks: checks.map(({ id, value }) => ({ id, value })) }),
    });
    const contractId = this.getContractId(reviewId);
    return this.whileInUse(request).then(({ technicalcontrolneed }) => {
      // What is told of another vehicle says nothing about the selected one.
      if (contractId === getSelectedContractId()) this.setStatus(technicalcontrolneed);
    });
  }

  vehicleReviewComplete(reviewId: ReviewId): Request<unknown> {
    return this.ask(urls.TECHNICAL_CONTROL_COMPLETE_URL, reviewId);
  }

  vehicleDamageAddPhoto(uri: string, reviewId: ReviewId): Upload {
    const fields = {
      sessionid: getSessionId(),
      contractid: Number(this.getContractId(reviewId)),
      technicalcontrolid: reviewId,
    };
    return ResServer.imageUpload(uri, fields, undefined, urls.VEHICLE_DAMAGE_ADD_PHOTO_URL);
  }

  getReview(reviewId: ReviewId): VehicleReview | undefined {
    return this.m_known.get(String(reviewId));
  }

  /** The contract of the vehicle that a review is about; it need not be the selected one. */
  getContractId(reviewId: ReviewId): string {
    return String(this.getReview(reviewId)?.getContractId() ?? getSelectedContractId());
  }

  /** Whether the selected vehicle needs a review; null until it is known. */
  getVehicleReviewStatus(): boolean | null {
    return this.m_status;
  }

  loadVehicleReviewStatus(): Outcome | undefined {
    return this.m_statusTask.callNow();
  }

  startAutoReloadVehicleReview(): void {
    this.m_statusTask.start();
    this.m_statusTask.callAnew();
  }

  stopAutoReloadVehicleReview(): void {
    this.m_statusTask.stop();
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  setTracker(tracker: ITracker | null): void {
    if (tracker === this.m_tracker) return;
    this.m_tracker = tracker;
    this.m_status = null;
  }

  private requestStatus(): Outcome {
    const fields = { contractId: getSelectedContractId() };
    const request = this.askService<StatusReply>(urls.VEHICLE_REVIEW_STATUS_UPDATE_URL, fields, {
      dataType: 'json',
    });
    return whileSelected(request).then(({ technicalcontrolneed }) => this.setStatus(technicalcontrolneed));
  }

  private setStatus(status: boolean): void {
    this.m_status = status;
    this.trigger(VehicleReviewEvents.VEHICLE_REVIEW_STATUS_UPDATE, status);
  }

  private describe(reviewId: ReviewId) {
    return { contractId: this.getContractId(reviewId), technicalcontrolid: reviewId };
  }

  private ask<Reply>(url: string, reviewId: ReviewId): Request<Reply> {
    return this.askService<Reply>(url, this.describe(reviewId), { dataType: 'json' });
  }
}

export type IVehicleReviewManager = VehicleReviewManager;

const getSessionId = (): string => appDomain.app.getUser().getSessionId() ?? '';

const getSelectedContractId = (): string => String(appDomain.app.getTracker()?.getProfileId());

interface Group<Entry> {
  getCodeName(): string;
  getIsFinished(): boolean | undefined;
  loadFromData(entry: Entry): void;
}

function makeGroups<Entry extends ReviewGroupEntry, G extends Group<Entry>>(
  entries: Listed<Entry> | undefined,
  make: () => G,
): HashTableCollection<G> {
  const groups = new HashTableCollection<G>();
  updateRecords(groups, toList(entries), { getKey: ({ codename }) => codename, make });
  return groups;
}

function leaveOpen<G extends Group<never>>(groups: HashTableCollection<G>): HashTableCollection<G> {
  const open = new HashTableCollection<G>();
  for (const group of groups.toArray()) if (!group.getIsFinished()) open.addItem(group.getCodeName(), group);
  return open;
}
