import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from './RequestFailure';
import { whileWanted } from './whileWanted';

/**
 * Guards a list that is loaded page by page, and begun anew now and then: an older page that was asked for before
 * that would leave a gap in it, and ends as cancelled.
 */
export class PageGuard {
  private m_round = 0;

  follow<D extends unknown[]>(
    page: Outcome<D, RequestFailure>,
    isFirst: boolean,
  ): Outcome<D, RequestFailure> {
    if (isFirst) this.m_round++;
    const round = this.m_round;
    return whileWanted(page, () => round === this.m_round);
  }
}
