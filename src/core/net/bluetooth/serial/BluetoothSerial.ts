import { Deferred, type Outcome } from '#core/base/Deferred';
import { fromPromise } from '#core/base/fromPromise';
import { Classes } from '#core/system/Classes';
import { requestSerial, type SerialRequest } from '#platform/bluetoothSerial';
import type { IBluetooth, SerialDevice } from './IBluetooth';

/** Passes each operation on to the phone. */
export class BluetoothSerial implements IBluetooth {
  static {
    Classes.createClass(BluetoothSerial, 'core.net.bluetooth.serial.BluetoothSerial');
  }

  constructor(private readonly m_request: SerialRequest = requestSerial) {}

  getIsEnabled(): Outcome<[boolean], never> {
    return this.check('isEnabled');
  }

  getIsConnected(): Outcome<[boolean], never> {
    return this.check('isConnected');
  }

  connect(address: string): Outcome {
    return fromPromise(this.m_request('connect', address));
  }

  connectInsecure(address: string): Outcome {
    return fromPromise(this.m_request('connectInsecure', address));
  }

  disconnect(): Outcome {
    return fromPromise(this.m_request('disconnect'));
  }

  write(data: unknown): Outcome {
    return fromPromise(this.m_request('write', data));
  }

  available(): Outcome {
    return fromPromise(this.m_request('available'));
  }

  read(): Outcome {
    return fromPromise(this.m_request('read'));
  }

  readUntil(delimiter: string): Outcome {
    return fromPromise(this.m_request('readUntil', delimiter));
  }

  subscribe(delimiter: string, onData: (data: unknown) => void, onFail: (failure: unknown) => void): void {
    this.m_request('subscribe', delimiter, onData).catch(onFail);
  }

  unsubscribe(): Outcome {
    return fromPromise(this.m_request('unsubscribe'));
  }

  clear(): Outcome {
    return fromPromise(this.m_request('clear'));
  }

  list(): Outcome<[devices: SerialDevice[]]> {
    return fromPromise(this.m_request('list') as Promise<SerialDevice[]>);
  }

  /** The phone answers such a question by success or failure. */
  private check(operation: string): Outcome<[boolean], never> {
    const answer = new Deferred<[boolean], never>();
    this.m_request(operation).then(
      () => void answer.resolve(true),
      () => void answer.resolve(false),
    );
    return answer.promise();
  }
}
