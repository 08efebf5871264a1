import { type Outcome, resolved } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { saveTrip, type TripChange } from '#core/scoring/tripUpdates';
import type { ITracker } from '#core/trackers/ITracker';
import type { IUser } from '#core/user/IUser';

interface EditedTrip {
  getTripId(): string | number;
  getTripType(): number;
}

interface Options<Trip> {
  trip: Trip;
  tracker: ITracker | null;
  user: IUser;
}

/** A new name and type for a trip, which takes them as soon as the service has accepted them. */
export abstract class BaseScoreDetailsEditor<Trip extends EditedTrip> {
  protected readonly m_trip: Trip;
  protected m_name: string | undefined;
  protected m_tripType: number;
  private readonly m_tracker: ITracker | null;
  private readonly m_user: IUser;

  constructor({ trip, tracker, user }: Options<Trip>) {
    this.m_trip = trip;
    this.m_tracker = tracker;
    this.m_user = user;
    this.m_name = this.readName();
    this.m_tripType = trip.getTripType();
  }

  getTracker(): ITracker | null {
    return this.m_tracker;
  }

  getName(): string | undefined {
    return this.m_name;
  }

  setName(name: string): void {
    this.m_name = name;
  }

  /** 1 for a business trip, 0 for a private one. */
  getTripType(): number {
    return this.m_tripType;
  }

  setTripType(type: number | boolean): void {
    this.m_tripType = Number(type);
  }

  /** In the way of older clients. */
  save(): Outcome<[], RequestFailure> {
    return this.send(saveTrip);
  }

  /** Writes what was edited into the trip. */
  abstract doCommit(): void;

  protected abstract readName(): string | undefined;

  /** Sends what was edited, if anything was. */
  protected send(
    request: (trip: Trip, change: TripChange) => Outcome<unknown[], RequestFailure>,
  ): Outcome<[], RequestFailure> {
    const isChanged = this.m_name !== this.readName() || this.m_tripType !== this.m_trip.getTripType();
    if (!isChanged) return resolved();
    const change = {
      name: this.m_name ?? '',
      isBusiness: Boolean(this.m_tripType),
      sessionId: this.m_user.getSessionId(),
    };
    return request(this.m_trip, change).then(() => this.doCommit());
  }
}

export type IScoreDetailsEditor = Pick<
  BaseScoreDetailsEditor<EditedTrip>,
  'getName' | 'setName' | 'getTripType' | 'setTripType'
>;
