import type { Explanation } from './explainLink';

/** A mark is green, yellow or red, and a small sign turns on it while something is under way. */
export function showMark($mark: JQuery, { tone, isBusy }: Pick<Explanation, 'tone' | 'isBusy'>): void {
  $mark.removeClass('tone-good tone-warn tone-bad').addClass(`tone-${tone}`);
  $mark.toggleClass('halvern-LinkMark-Busy', isBusy);
}
