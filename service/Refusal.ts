/** An answer in which the service says no, with its error code. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message);
  }
}

/** A request that no working client sends. */
export class BadRequest extends Error {}

export function reject(reason: string): never {
  throw new BadRequest(reason);
}
