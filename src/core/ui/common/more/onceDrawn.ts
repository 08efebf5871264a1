import { type Outcome, relay, resolved } from '#core/base/Deferred';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { whenDrawn } from '#platform/whenDrawn';

/**
 * Hands on how an outcome ends once the screen has been drawn, so that a slow phone can do so between two long steps.
 * Without an outcome it only waits for that. A control that is gone by then hears nothing.
 */
export const onceDrawn = <D extends unknown[] = [], F extends unknown[] = []>(
  control: BaseUIControl,
  outcome: Outcome<D, F> = resolved() as Outcome<never, never>,
): Outcome<D, F> =>
  relay(outcome, (tell) => {
    whenDrawn(() => {
      if (!control.getIsRemoved()) tell();
    });
  });
