import type { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** Of two buttons that take each other's place one is shown. The keyboard goes on with it. */
export function showOneOf(shown: BaseUIControl, hidden: BaseUIControl): void {
  const hasFocus = hidden.get$Dom()[0]!.contains(document.activeElement);
  shown.setVisible(true);
  hidden.setVisible(false);
  if (hasFocus) shown.focus();
}
