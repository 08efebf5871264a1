import { type Outcome, relay, resolved } from '#core/base/Deferred';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { whenDrawn } from '#platform/whenDrawn';

/**
 * Hands on how an outcome ends in a turn of its own: a slow phone can draw before it goes on. Without one, it only waits
 * for that turn. A control that is gone by then hears nothing.
 */
export const inNextTurn = <D extends unknown[] = [], F extends unknown[] = []>(
  control: BaseUIControl,
  outcome: Outcome<D, F> = resolved() as Outcome<never, never>,
): Outcome<D, F> =>
  relay(outcome, (tell) => {
    whenDrawn(() => {
      if (!control.getIsRemoved()) tell();
    });
  });
