import { call, race, type SagaGenerator } from "typed-redux-saga";
import type { Step } from "./effectResult";
import { pause } from "./pause";

/**
 * Gives the result of a step, or undefined if it takes longer, and cancels it then. A step that has no result gives `true`, or
 * it would look late.
 */
export function* within<Result extends NonNullable<unknown>>(
  milliseconds: number,
  step: Step<Result>,
): SagaGenerator<Result | undefined> {
  const { result } = yield* race({ result: call(step), isLate: call(pause, milliseconds) });
  return result;
}
