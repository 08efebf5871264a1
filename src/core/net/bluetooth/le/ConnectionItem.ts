import { CallbackList } from '#core/base/CallbackList';
import { ConnectionStatuses } from './ConnectionStatuses';

export type ConnectionStatusCallback = (
  status: ConnectionStatuses,
  address: string,
  oldStatus?: ConnectionStatuses,
) => void;

/** How the phone stands with one device, and who wants to know. */
export class ConnectionItem {
  status: ConnectionStatuses = ConnectionStatuses.DISCONNECTED;
  readonly cb = new CallbackList<Parameters<ConnectionStatusCallback>>();

  constructor(readonly macAddressOrUuid: string) {}

  setStatus(status: ConnectionStatuses): void {
    const old = this.status;
    if (status === old) return;
    this.status = status;
    this.cb.fire(status, this.macAddressOrUuid, old);
  }
}
