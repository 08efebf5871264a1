import type { UploadFailure } from '#core/net/ResServer';
import { appDomain } from '#core/system/appDomain';
import { releasePicture } from '#platform/camera';

/** The photos of damages that belong to one review, from the camera until they have arrived. */
export class DamagePhotos {
  private readonly m_user = appDomain.app.getUser();
  private m_uris: readonly string[] = [];
  private m_state: 'collected' | 'sending' | 'left over' | 'sent' = 'collected';

  constructor(private readonly m_reviewId: string | number) {}

  getUris(): readonly string[] {
    return this.m_uris;
  }

  getIsSending(): boolean {
    return this.m_state === 'sending';
  }

  getIsSent(): boolean {
    return this.m_state === 'sent';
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
  send(onArrived: () => void, onFailed: (...failure: UploadFailure) => void): void {
    const [uri] = this.m_uris;
    this.m_state = uri ? 'sending' : 'sent';
    if (!uri) return;
    appDomain.app
      .getVehicleReviewManager()
      .vehicleDamageAddPhoto(uri, this.m_reviewId)
      .done(() => {
        if (!this.isOwn()) return;
        this.drop(uri);
        this.send(onArrived, onFailed);
        onArrived();
      })
      .fail((...failure) => {
        if (!this.isOwn()) return;
        this.m_state = 'left over';
        onFailed(...failure);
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
