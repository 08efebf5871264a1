import { Deferred } from '#core/base/Deferred';
import { type ErrorRecord, Errors, SOURCES } from './Errors';
import type { SavePacket } from './ICommandManager';
import type { ILogStorage } from './ILogStorage';

/** Keeps the packets of a tracker's log in a storage, for `downloadLog`. */
export const savePackets =
  (storage: ILogStorage): SavePacket =>
  (packet) => {
    const saved = new Deferred<[], [error: ErrorRecord]>();
    storage
      .savePacket(packet, packet.getImei())
      .done(() => saved.resolve())
      .fail(({ code, message }) =>
        saved.reject(Errors.createError(SOURCES.LOG_STORAGE, String(code), message)),
      );
    return saved.promise();
  };
