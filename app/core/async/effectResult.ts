import type { SagaGenerator } from "typed-redux-saga";

/** Something that a background task can do, also several times. */
export type Step<Result = unknown> = () => SagaGenerator<Result>;

/** How something went that may fail: either its failure or its result. */
export interface Outcome<Result = unknown> {
  readonly err?: unknown;
  readonly res?: Result;
}

/** Gives the failure in place of failing. */
export function* effectResult<Result>(step: Step<Result>): SagaGenerator<Outcome<Result>> {
  try {
    return { res: yield* step() };
  } catch (err) {
    return { err };
  }
}
