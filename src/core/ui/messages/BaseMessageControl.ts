import type { IMessage } from '#core/messages/IMessage';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { setOptions } from '#core/ui/common/optionSets';
import { cleanMarkup } from '#core/utils/cleanMarkup';

/** Shows one message of the service. */
export class BaseMessageControl extends BaseUIControl {
  static {
    Classes.createClass(BaseMessageControl, 'core.ui.messages.BaseMessageControl');
    setOptions(BaseMessageControl, { default: { skin: 'defaultMessageControl' } });
  }

  protected m_message?: IMessage;
  /** In a list it tells whether the message was read. */
  protected m_listMode = false;

  override onCreated(): void {
    super.onCreated();
    this.fill();
  }

  getMessage(): IMessage | undefined {
    return this.m_message;
  }

  setMessage(message: IMessage): void {
    this.m_message = message;
    this.fill();
  }

  /** Lets a derived class add what it shows besides. */
  protected doFill(): void {}

  private fill(): void {
    const message = this.m_message;
    if (!message) return;
    const date = message.getDate();
    this.jq('title').empty().append(cleanMarkup(message.getTitle()));
    this.jq('desc').empty().append(cleanMarkup(message.getText()));
    this.jq('date').text(Strings.get('DATE_FORMAT', date));
    this.jq('time').text(Strings.get('TIME_FORMAT', date));
    if (this.m_listMode) this.jq('valueContainer').attr('color', message.getIsRead() ? 'white' : 'grey');
    this.doFill();
  }
}

export type IMessageControl = BaseMessageControl;
