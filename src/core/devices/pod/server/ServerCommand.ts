import { parseFrame } from '#core/devices/pod/CommandManager';
import { ERROR_CODES, type ErrorRecord, SOURCES } from '#core/devices/pod/Errors';
import type { ICommand } from '#core/devices/pod/ICommand';
import type { IR7Connector } from '#core/devices/pod/IR7Connector';
import { KNOWN_DESCS } from '#core/devices/pod/KNOWN_DESCS';
import { Classes } from '#core/system/Classes';
import { AnswerStatuses } from './AnswerStatuses';

/** A frame that waits at the service, as it is sent and stored. */
export interface QueuedFrame {
  id: string | number;
  /** In hexadecimal. */
  data: string;
}

/** Brings one frame of the service to the tracker. */
export class ServerCommand {
  static {
    Classes.createClass(ServerCommand, 'core.devices.pod.server.ServerCommand');
  }

  private m_sendingCommand?: ICommand;
  private m_answerCommand?: ICommand;
  private m_answerError?: ErrorRecord;
  private m_answerStatus: AnswerStatuses = AnswerStatuses.NONE;

  /** Nothing where the service's text is no frame. */
  getSendingCommand(): ICommand | undefined {
    return this.m_sendingCommand;
  }

  getAnswerCommand(): ICommand | undefined {
    return this.m_answerCommand;
  }

  getAnswerError(): ErrorRecord | undefined {
    return this.m_answerError;
  }

  getAnswerStatus(): AnswerStatuses {
    return this.m_answerStatus;
  }

  loadFromData({ data }: QueuedFrame): void {
    try {
      this.m_sendingCommand = parseFrame(data);
    } catch {
      this.m_sendingCommand = undefined;
    }
  }

  /** Ends when it is clear what became of the frame; with the status NONE it is worth another attempt. */
  async sendToDevice(connector: IR7Connector): Promise<void> {
    let isWritten = false;
    const onWritten = () => {
      isWritten = true;
    };
    try {
      const answer = await connector.executeCommand('sendCommand', true, this.m_sendingCommand!, {
        onWritten,
      });
      this.m_answerCommand = answer;
      const isRefused = answer.getDesc() === KNOWN_DESCS.ERROR;
      this.m_answerStatus = isRefused ? AnswerStatuses.ERROR : AnswerStatuses.COMMAND;
    } catch (error) {
      this.m_answerError = error as ErrorRecord;
      if (isWritten && isTimeout(this.m_answerError)) this.m_answerStatus = AnswerStatuses.TIMEOUT;
    }
  }
}

/** The tracker's silence; the connector may have wrapped it. */
function isTimeout({ source, code, cause }: ErrorRecord): boolean {
  const isSilence = source === SOURCES.COMMAND_MANAGER && code === ERROR_CODES.OPERATION_TIMEOUT;
  return isSilence || (!!cause && isTimeout(cause as ErrorRecord));
}

export type IServerCommand = ServerCommand;
