import { type Outcome, resolved } from '#core/base/Deferred';
import type { UploadFailure } from '#core/net/ResServer';
import { whileWanted } from '#core/net/whileWanted';
import { appDomain } from '#core/system/appDomain';
import { releasePicture } from '#platform/camera';

/** The photos of damages that belong to one review, from the camera until they have arrived. */
export class DamagePhotos {
  private readonly m_user = appDomain.app.getUser();
  private m_uris: readonly string[] = [];
  private m_state: 'collected' | 'sending' | 'left over' | 'sent' = 'collected';
  private m_sending?: Outcome<[], UploadFailure>;

  constructor(private readonly m_reviewId: string | number) {}

  getUris(): readonly string[] {
    return this.m_uris;
  }

  getIsSending(): boolean {
    return this.m_state === 'sending';
  }

  /** The end of the last time that they were sent off. */
  getSending(): Outcome<[], UploadFailure> | undefined {
    return this.m_sending;
  }

  /** Whether they wait for their user although he has left them: he has sent them off. */
  getIsKept(): boolean {
    return this.isOwn() && (this.m_state === 'sending' || this.m_state === 'left over');
  }

  add(uri: string): void {
    this.m_uris = [...this.m_uris, uri];
  }

  remove(index: number): void {
    this.drop(this.m_uris[index]!);
    if (!this.m_uris.length) this.m_state = 'collected';
  }

  clear(): void {
    for (const uri of this.m_uris) this.drop(uri);
  }

  /** Sends them one after the other, and tells of each that has arrived; a failure leaves it and the others over. */
  send(onArrived: () => void): Outcome<[], UploadFailure> {
    this.m_sending = this.sendNext(onArrived);
    return this.m_sending;
  }

  private sendNext(onArrived: () => void): Outcome<[], UploadFailure> {
    const [uri] = this.m_uris;
    this.m_state = uri ? 'sending' : 'sent';
    if (!uri) return resolved();
    const upload = appDomain.app.getVehicleReviewManager().vehicleDamageAddPhoto(uri, this.m_reviewId);
    return whileWanted<unknown[], UploadFailure>(upload, () => this.isOwn())
      .fail(() => {
        if (this.isOwn()) this.m_state = 'left over';
      })
      .then(() => {
        this.drop(uri);
        const rest = this.sendNext(onArrived);
        onArrived();
        return rest;
      });
  }

  /** Nobody sends the photos of another user. */
  private isOwn(): boolean {
    return this.m_user === appDomain.app.getUser();
  }

  private drop(uri: string): void {
    releasePicture(uri);
    this.m_uris = this.m_uris.filter((one) => one !== uri);
  }
}
