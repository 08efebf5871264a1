import { Deferred } from '#core/base/Deferred';
import { Log } from '#core/debug/Log';
import { ConnectionStatuses } from '#core/net/bluetooth/le/ConnectionStatuses';
import { Classes } from '#core/system/Classes';
import { after, cancel, type Timer } from '#platform/clock';
import { CommandHelper } from './CommandHelper';
import { ERROR_CODES, type ErrorRecord, Errors, type LinkOutcome, SOURCES } from './Errors';
import { FotaCommand } from './FotaCommand';
import type { CommandDesc, ICommand } from './ICommand';
import type { ICommandManager } from './ICommandManager';
import type { FotaParams } from './IFotaCommand';
import { FOTA_KNOWN_DESCS, KNOWN_DESCS } from './KNOWN_DESCS';

const BLOCK_SIZE = FotaCommand.FOTA_UPDATE_PACKET_SIZE;

/** An error frame begins with the id of the frame that the tracker refuses. */
const isAboutUpdate = (error: ICommand): boolean => {
  const id = CommandHelper.fromLittleEndian(error.getData()?.slice(0, 2) ?? []);
  return Object.values(FOTA_KNOWN_DESCS).some((desc) => desc.id === id);
};

/** Brings one firmware image to the tracker, which asks for it block by block. */
export class FWUpdater {
  static {
    Classes.createClass(FWUpdater, 'core.devices.pod.FWUpdater');
  }

  /** So long the tracker may say nothing, in milliseconds: first it makes room, and at last it checks the image. */
  static readonly SILENCE_TIMEOUT = 60_000;

  private readonly m_log = Log.createTaggedLogger('CommandManager');
  private readonly m_image: Uint8Array;
  private readonly m_address: string;
  private readonly m_result = new Deferred<[], [error: ErrorRecord]>();
  private m_phase: 'start' | 'blocks' | 'end' | 'over' = 'start';
  /** The numbers of the blocks that wait for their pause. */
  private readonly m_waiting = new Set<number>();
  private m_isEndAsked = false;
  private m_silenceTimer?: Timer;

  constructor(
    private readonly m_manager: ICommandManager,
    private readonly m_write: (command: ICommand) => LinkOutcome,
    image: ArrayLike<number>,
  ) {
    this.m_image = Uint8Array.from(image);
    this.m_address = m_manager.getR7Device()?.macAddressOrUuiD ?? '';
  }

  start(needToRestart: boolean): LinkOutcome {
    const bluetooth = this.m_manager.getBluetooth();
    this.m_manager.subscribe(this.m_onFrame);
    bluetooth.addCBConnectionStatusChanged(this.m_address, this.m_onConnectionStatusChanged);
    this.m_result.always(() => {
      this.m_phase = 'over';
      this.m_manager.unsubscribe(this.m_onFrame);
      bluetooth.removeCBConnectionStatusChanged(this.m_address, this.m_onConnectionStatusChanged);
      cancel(this.m_silenceTimer);
    });
    this.waitForTracker();
    this.send(needToRestart ? KNOWN_DESCS.FOTA_SU_RESTART : KNOWN_DESCS.FOTA_SU_START);
    return this.m_result.promise();
  }

  stop(): void {
    this.m_result.reject(Errors.createError(SOURCES.COMMAND_MANAGER, ERROR_CODES.CANCELED));
  }

  private readonly m_onConnectionStatusChanged = (status: ConnectionStatuses): void => {
    if (status === ConnectionStatuses.DISCONNECTED) this.fail('The tracker is not connected any more');
  };

  private readonly m_onFrame = (frame: ICommand): void => {
    if (frame.getDesc()?.updateStatus) this.waitForTracker();
    switch (frame.getDesc()) {
      case KNOWN_DESCS.FOTA_SU_START_RESPONSE:
      case KNOWN_DESCS.FOTA_SU_RESTART_RESPONSE:
        if (this.m_phase === 'start') this.m_phase = 'blocks';
        break;
      case KNOWN_DESCS.FOTA_REQ:
        if (this.m_phase === 'blocks') this.answerRequest((frame as FotaCommand).getParams()!);
        break;
      case KNOWN_DESCS.FOTA_SU_END_RESPONSE:
        // An earlier update may tell of its end late.
        if (this.m_phase === 'end') this.m_result.resolve();
        break;
      case KNOWN_DESCS.FOTA_SU_END_FAILED_RESPONSE: {
        // A refused restart is told by the same frame.
        const name = this.m_phase === 'end' ? 'FOTA_SU_END_FAILED_RESPONSE' : 'FOTA_SU_RESTART_FAILED';
        this.fail(`${name}, Updating has been failed!`);
        break;
      }
      case KNOWN_DESCS.ERROR:
        if (isAboutUpdate(frame)) this.fail('The tracker refuses the update');
    }
  };

  /** The pause before a block is not the tracker's. */
  private waitForTracker(): void {
    cancel(this.m_silenceTimer);
    const timeout = FWUpdater.SILENCE_TIMEOUT + this.m_manager.getUpdateFirmwareTimeout();
    this.m_silenceTimer = after(timeout, () => this.fail('The tracker says nothing any more'));
  }

  private answerRequest(params: FotaParams): void {
    const block = params.blockRequest!;
    if (!block || this.m_waiting.has(block)) return;
    this.m_log.trace(`FOTA_REQ params: ${params}`);
    const start = (block - 1) * BLOCK_SIZE;
    if (start >= this.m_image.length) {
      this.m_isEndAsked = true;
      this.endWhenSent();
      return;
    }
    const firmwareData = [...this.m_image.subarray(start, start + BLOCK_SIZE)];
    this.m_waiting.add(block);
    after(this.m_manager.getUpdateFirmwareTimeout(), () => {
      this.m_waiting.delete(block);
      if (this.m_phase !== 'blocks') return;
      this.send(KNOWN_DESCS.FOTA_DATA, { blockRequest: block, firmwareData });
      this.endWhenSent();
    });
  }

  /** A tracker that asks ahead gets all blocks first. */
  private endWhenSent(): void {
    if (this.m_isEndAsked && !this.m_waiting.size) this.end();
  }

  /** The image's own first bytes are what the tracker checks it by. */
  private end(): void {
    this.m_phase = 'end';
    this.send(KNOWN_DESCS.FOTA_SU_END, {
      crc32: CommandHelper.fromLittleEndian([...this.m_image.subarray(0, 4)]),
    });
  }

  private send(desc: CommandDesc, params?: FotaParams): void {
    const command = new FotaCommand();
    command.setDesc(desc);
    if (params) command.setParams(params);
    this.m_log.trace(`sending ${desc.name}`);
    this.m_write(command).fail((error) => this.fail(`Error during executing command: ${command}`, error));
  }

  private fail(message: string, cause?: ErrorRecord): void {
    const code = ERROR_CODES.UPDATE_FIRMWARE_ERROR;
    this.m_result.reject(Errors.createError(SOURCES.COMMAND_MANAGER, code, message, cause));
  }
}

export type IFWUpdater = FWUpdater;
