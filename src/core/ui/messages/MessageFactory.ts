import type { IMessage } from '#core/messages/IMessage';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import type { ControlOptions } from '#core/ui/common/BaseUIControl';
import type { BaseMessageControl } from './BaseMessageControl';
import { DefaultMessageControl } from './DefaultMessageControl';

interface MessageControlOptions extends ControlOptions {
  message: IMessage;
  listMode?: boolean;
}

/** Makes the control that shows a message. */
export class MessageFactory {
  static {
    Classes.createClass(MessageFactory, 'core.ui.messages.MessageFactory');
  }

  static createInstance(options: MessageControlOptions): BaseMessageControl {
    return create(DefaultMessageControl, options);
  }
}
