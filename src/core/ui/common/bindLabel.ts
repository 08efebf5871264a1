const LABEL = 'label, .halvern-Field-Label';

/**
 * The label that stands with a control in one field or row names it, and a tap on the label is meant for the
 * control. No ids are needed, which several pages may share.
 */
export function bindLabel($control: JQuery, named: Element, onTap: () => void): void {
  const $labels = $control.closest('.halvern-Field, .halvern-ListRow').find(LABEL).on('vclick', onTap);
  if ($labels.length) named.ariaLabelledByElements = $labels.get();
}
