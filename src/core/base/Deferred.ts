import { tell } from './tell';

export type State = 'pending' | 'resolved' | 'rejected';

// biome-ignore lint/suspicious/noExplicitAny: any list of values will do here
type Values = any[];
type Handler<V extends Values> = (...values: V) => unknown;

/** What `then` hands on: the values of a returned outcome, or the returned value itself. */
type Next<R> = R extends Outcome<infer D> ? D : [R] extends [void] ? [] : [value: R];

/**
 * The reader's side of a result that comes later: it is resolved or rejected once, with any number of
 * values. Handlers run in the order in which they were added, inside the call that settles it, and at
 * once when it is settled already. Start-up and the managers rely on that order; a native promise
 * would run them later.
 */
export interface Outcome<D extends Values = Values, F extends Values = Values> {
  state(): State;
  done(...handlers: Handler<D>[]): this;
  fail(...handlers: Handler<F>[]): this;
  always(...handlers: Handler<D | F>[]): this;
  progress(...handlers: Handler<Values>[]): this;
  /**
   * The outcome of a further step: its value, or the outcome it returns. A rejection passes on as it
   * is, also when `onRejected` has heard of it (`await` in a test gives one).
   */
  then<R = D[0]>(
    onResolved?: ((...values: D) => R) | null,
    onRejected?: Handler<F> | null,
  ): Outcome<Next<R>, F>;
}

const isOutcome = (value: unknown): value is Outcome =>
  typeof (value as Outcome)?.done === 'function' && typeof (value as Outcome)?.fail === 'function';

/** The giver's side of an `Outcome`: whoever makes it settles it. */
export class Deferred<D extends Values = Values, F extends Values = Values> implements Outcome<D, F> {
  private m_state: State = 'pending';
  private m_values: Values = [];
  private m_handlers: { on: State | 'settled'; run: Handler<Values> }[] = [];
  private m_progressHandlers: Handler<Values>[] = [];
  private m_isRunning = false;

  state(): State {
    return this.m_state;
  }

  resolve(...values: D): this {
    return this.settle('resolved', values);
  }

  reject(...values: F): this {
    return this.settle('rejected', values);
  }

  /** Tells of progress; nobody hears it once the result stands. */
  notify(...values: Values): this {
    if (this.m_state === 'pending')
      for (const handler of [...this.m_progressHandlers]) tell(handler, ...values);
    return this;
  }

  done(...handlers: Handler<D>[]): this {
    return this.add('resolved', handlers as Handler<Values>[]);
  }

  fail(...handlers: Handler<F>[]): this {
    return this.add('rejected', handlers as Handler<Values>[]);
  }

  always(...handlers: Handler<D | F>[]): this {
    return this.add('settled', handlers as Handler<Values>[]);
  }

  progress(...handlers: Handler<Values>[]): this {
    if (this.m_state === 'pending') this.m_progressHandlers.push(...handlers);
    return this;
  }

  then<R = D[0]>(
    onResolved?: ((...values: D) => R) | null,
    onRejected?: Handler<F> | null,
  ): Outcome<Next<R>, F> {
    const next = new Deferred<Values, F>();
    this.progress((...values) => next.notify(...values));
    this.done((...values) => {
      if (!onResolved) next.resolve(...values);
      else settleBy(() => follow(onResolved(...values), next), next);
    });
    this.fail((...values) => {
      settleBy(() => onRejected?.(...values), next);
      next.reject(...values);
    });
    return next.promise() as Outcome<Next<R>, F>;
  }

  /** The reader's side, to hand out. */
  promise(): Outcome<D, F> {
    return this;
  }

  private settle(state: State, values: Values): this {
    if (this.m_state !== 'pending') return this;
    this.m_state = state;
    this.m_values = values;
    this.m_progressHandlers = [];
    this.run();
    return this;
  }

  private add(on: State | 'settled', handlers: Handler<Values>[]): this {
    this.m_handlers.push(...handlers.map((run) => ({ on, run })));
    if (this.m_state !== 'pending' && !this.m_isRunning) this.run();
    return this;
  }

  private run(): void {
    this.m_isRunning = true;
    // A handler may add further ones: the loop comes to them too.
    for (const { on, run } of this.m_handlers) {
      if (on === this.m_state || on === 'settled') tell(run, ...this.m_values);
    }
    this.m_handlers = [];
    this.m_isRunning = false;
  }
}

/**
 * Runs a step on whose end an outcome waits. One that breaks rejects it in the form of a failed request, as
 * "exception"; the error itself is reported.
 */
function settleBy<F extends Values>(step: () => void, next: Deferred<Values, F>): void {
  try {
    step();
  } catch (error) {
    const { name, message } = error as Error;
    next.reject(...([undefined, 'exception', name, message] as Values as F));
    throw error;
  }
}

/** Settles a deferred as an outcome does, progress included, or resolves it with any other value. */
export function follow<D extends Values, F extends Values>(value: unknown, deferred: Deferred<D, F>): void;
export function follow(value: unknown, deferred: Deferred): void {
  if (isOutcome(value)) {
    value
      .progress((...values) => deferred.notify(...values))
      .done((...values) => deferred.resolve(...values))
      .fail((...values) => deferred.reject(...values));
  } else if (value === undefined) deferred.resolve();
  else deferred.resolve(value);
}

type Joined<T extends Outcome[]> = { [K in keyof T]: T[K] extends Outcome<infer D> ? D[0] : never };
type FailureOf<O extends Outcome> = O extends Outcome<Values, infer F> ? F : never;

/**
 * Joins outcomes: resolved when all are, with the first value of each; rejected as the first rejected
 * one. A single outcome is handed back itself.
 */
export function when<D extends Values, F extends Values>(single: Outcome<D, F>): Outcome<D, F>;
export function when<T extends Outcome[]>(...outcomes: T): Outcome<Joined<T>, FailureOf<T[number]>>;
export function when(...outcomes: Outcome[]): Outcome {
  if (outcomes.length === 1) return outcomes[0];
  const joined = new Deferred();
  const values: unknown[] = new Array(outcomes.length).fill(undefined);
  let open = outcomes.length;
  if (open === 0) joined.resolve();
  outcomes.forEach((outcome, index) => {
    outcome
      .done((...results) => {
        values[index] = results[0];
        if (--open === 0) joined.resolve(...values);
      })
      .fail((...failure) => joined.reject(...failure));
  });
  return joined.promise();
}

/** Hands on how an outcome ends, when `onEnd` wants: it can tell of it at once, later or never. */
export function relay<D extends Values, F extends Values>(
  outcome: Outcome<D, F>,
  onEnd: (tell: () => void) => void,
): Outcome<D, F> {
  const result = new Deferred<D, F>();
  outcome
    .done((...values) => onEnd(() => result.resolve(...values)))
    .fail((...failure) => onEnd(() => result.reject(...failure)));
  return result.promise();
}

/** Resolved when an outcome stands, whichever way it went. */
export function settled(outcome: Outcome): Outcome<[], never> {
  const ended = new Deferred<[], never>();
  outcome.always(() => ended.resolve());
  return ended.promise();
}

/** An outcome that stands already. */
export const resolved = <D extends Values>(...values: D): Outcome<D, never> =>
  new Deferred<D, never>().resolve(...values).promise();

export const rejected = <F extends Values>(...values: F): Outcome<never, F> =>
  new Deferred<never, F>().reject(...values).promise();
