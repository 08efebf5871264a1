import type { Outcome } from '#core/base/Deferred';

/** An object that is made when it is first needed. */
export interface IAsyncParam<T = unknown> {
  readonly isAsyncParam: true;
  checkCreated(): Outcome<[object: T, name: string], []>;
  create(): Outcome<[object: T, name: string], []>;
}
