import type { IUIControl } from '#core/ui/common/IUIControl';
import { markMissing } from './markMissing';

/** A button that rests takes no "vclick", but who taps it wants to know why, and is led to what is missing. */
export function leadToMissing(form: IUIControl, button: IUIControl): void {
  form.on('click selected', ({ target }) => {
    const missing = markMissing(form.get$Dom()[0]!, target);
    if (!missing || !button.get$Dom()[0]!.contains(target)) return;
    missing.focus();
    // The words that tell what is wrong stand below it.
    missing.closest('.halvern-Field')?.scrollIntoView({ block: 'nearest' });
  });
}
