import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from './RequestFailure';
import { whileWanted } from './whileWanted';

type Load = Outcome<[], RequestFailure>;

/**
 * The loads of a list that comes page by page. One runs at a time, whoever asks; but a fresh start takes the place
 * of an older page that is still on its way, which would leave a gap in the list and ends as cancelled.
 */
export class PageLoads {
  private m_load?: Load;
  private m_round = 0;

  load<Reply>(
    isFresh: boolean,
    request: () => Outcome<[Reply, ...unknown[]], RequestFailure>,
    take: (reply: Reply) => void,
  ): Load {
    if (!isFresh && this.m_load?.state() === 'pending') return this.m_load;
    this.drop();
    const round = this.m_round;
    this.m_load = whileWanted(request(), () => round === this.m_round).then((reply) => take(reply));
    return this.m_load;
  }

  /** The list was emptied: what is on its way is not wanted any more. */
  drop(): void {
    this.m_round++;
    this.m_load = undefined;
  }
}
