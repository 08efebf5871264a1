import $ from 'jquery';
import { consts } from '#core/consts/constants';
import { Classes } from '#core/system/Classes';
import { setOptions } from '#core/ui/common/optionSets';
import { BaseMessageControl } from './BaseMessageControl';

/** A message that its user may want to talk about: it offers the call centre's number, if there is one. */
export class CallCentreMessageControl extends BaseMessageControl {
  static {
    Classes.createClass(CallCentreMessageControl, 'core.ui.messages.CallCentreMessageControl');
    setOptions(CallCentreMessageControl, { default: { skin: 'callCentreMessageControl' } });
  }

  override onCreated(): void {
    const number = consts.PHONE_CALL_CENTER;
    const phone = this.ui('phoneContainer')!;
    if (number) {
      const href = `tel:${number.replace(/[^\d+]/g, '')}`;
      phone.get$Dom().append($('<a>', { class: 'halvern-Link', href, text: number }));
      // The row around the message is not what was tapped.
      phone.on('vmousedown vclick', (event) => event.stopPropagation());
    } else phone.remove();
    super.onCreated();
  }
}
