import type { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** Of two buttons that take each other's place one is shown. The keyboard goes on with it. */
export function showOneOf(isFirst: boolean, first: BaseUIControl, second: BaseUIControl): void {
  const [shown, hidden] = isFirst ? [first, second] : [second, first];
  const hasFocus = hidden.get$Dom()[0]!.contains(document.activeElement);
  shown.setVisible(true);
  hidden.setVisible(false);
  if (hasFocus) shown.focus();
}
