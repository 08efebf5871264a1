import { Deferred, type Outcome } from './Deferred';

/** A promise's value as the values of an outcome; `void` is none. */
export type Values<T> = [T] extends [void] ? [] : [value: T];

/** A promise of the platform as an outcome. What the promise fails with is the failure's one value. */
export function fromPromise<T, F = unknown>(promise: Promise<T>): Outcome<Values<T>, [failure: F]> {
  const deferred = new Deferred<[T?], [F]>();
  promise.then(
    (value) => void (value === undefined ? deferred.resolve() : deferred.resolve(value)),
    (failure: F) => void deferred.reject(failure),
  );
  return deferred.promise() as Outcome<Values<T>, [F]>;
}
