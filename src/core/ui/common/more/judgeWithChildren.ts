import type { IUIControl } from '#core/ui/common/IUIControl';
import type { IValidatable } from '#core/ui/common/IValidatable';
import { ValidatorEvent } from '#core/validators/events/ValidatorEvent';

/** Judges a control anew whenever something in it has become valid or invalid. Its holder hears of the control alone. */
export function judgeWithChildren(control: IUIControl & IValidatable): void {
  control.on(ValidatorEvent.VALIDATE, (event) => {
    if (event.target === control.get$Dom()[0]) return;
    event.stopImmediatePropagation();
    control.validate();
  });
}
