import type { IValidatable } from '#core/ui/common/IValidatable';
import { controlOf } from '#core/ui/common/iui';

/** What its user may have to fill in, lists of which he has to choose something, and what its control judges itself. */
const FIELDS = 'input, textarea, [role=listbox][aria-required], [data-wrong]';

function isMissing(field: HTMLElement): boolean {
  if (field.dataset.wrong) return field.dataset.wrong === 'true';
  if (field.role === 'listbox') return !field.querySelector('[aria-selected=true]');
  const control = controlOf(field) as Partial<IValidatable> | undefined;
  return field.matches(':enabled') && (field.matches(':invalid') || control?.getIsValid?.() === false);
}

/** Marks what its user has left out of a form before the place that he taps, and answers the first of it. */
export function markMissing(form: Element, tapped: Element): HTMLElement | undefined {
  const missing = Array.from(form.querySelectorAll<HTMLElement>(FIELDS)).filter((field) => {
    // Nobody has gone past a list while he chooses from it.
    const isPassed = field.compareDocumentPosition(tapped) === Node.DOCUMENT_POSITION_FOLLOWING;
    const isJudged = isPassed || field.ariaInvalid === 'true';
    if (!isJudged || !field.getClientRects().length) return false;
    const isWanted = isMissing(field);
    field.ariaInvalid = `${isWanted}`;
    return isWanted;
  });
  return missing[0]?.querySelector<HTMLElement>('[role=option]') ?? missing[0];
}
