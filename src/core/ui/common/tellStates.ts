/**
 * Tells a screen reader which states an element shows. The element's template gives it the attributes
 * that suit its role; here they follow the states.
 */
export function tellStates(element: Element, states: readonly string[]): void {
  const follow = (attribute: string, isOn: boolean | 'mixed') => {
    if (element.hasAttribute(attribute)) element.setAttribute(attribute, String(isOn));
  };
  const isSelected = states.includes('selected');
  follow('aria-pressed', states.includes('pressed'));
  follow('aria-selected', isSelected);
  follow('aria-checked', states.includes('partial') ? 'mixed' : isSelected);
  if (!element.matches('[role], button')) return;
  if (states.includes('disabled')) element.setAttribute('aria-disabled', 'true');
  else element.removeAttribute('aria-disabled');
}
