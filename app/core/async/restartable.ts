import { call, type SagaGenerator } from "typed-redux-saga";
import { clock } from "../../platform/clock";
import { onError } from "../logging";
import { pause } from "./pause";

/** What the log says when a task begins anew. */
export const RESTARTED = "saga restarted due to error";

/** Milliseconds. */
const FIRST_PAUSE = 1000;
const LONGEST_PAUSE = 60_000;

/**
 * For what has to go on as long as the application does. When it fails it begins anew, with all that it has started, after
 * a pause that grows while it keeps failing.
 */
export function* restartable<Result>(
  failingSaga: string,
  saga: () => SagaGenerator<Result>,
): SagaGenerator<Result> {
  let wait = FIRST_PAUSE;
  for (let attempt = 1; ; attempt += 1) {
    const start = clock.now();
    try {
      return yield* call(saga);
    } catch (error) {
      onError(RESTARTED, error, { failingSaga, attempt });
    }
    if (clock.now() - start > LONGEST_PAUSE) wait = FIRST_PAUSE;
    yield* call(pause, wait);
    wait = Math.min(2 * wait, LONGEST_PAUSE);
  }
}
