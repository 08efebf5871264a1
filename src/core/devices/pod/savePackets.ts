import { Deferred } from '#core/base/Deferred';
import { type ErrorRecord, Errors, SOURCES } from './Errors';
import type { SavePacket } from './ICommandManager';
import type { ILogStorage } from './ILogStorage';
import type { R7Device } from './R7Device';

/** Keeps the packets of this tracker's log in a storage, for `downloadLog`. Not every packet names its tracker. */
export const savePackets =
  (storage: ILogStorage, device: R7Device | null): SavePacket =>
  (packet) => {
    const saved = new Deferred<[], [error: ErrorRecord]>();
    storage
      .savePacket(packet, packet.getImei() ?? device?.imei ?? null)
      .done(() => saved.resolve())
      .fail(({ code, message }) =>
        saved.reject(Errors.createError(SOURCES.LOG_STORAGE, String(code), message)),
      );
    return saved.promise();
  };
