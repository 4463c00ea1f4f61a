import { call, type SagaGenerator } from "typed-redux-saga";
import type { Logger } from "../logging";

interface Options {
  /** What the log calls it. */
  readonly name: string;
  readonly log: Logger;
  readonly maxAttempts?: number;
}

/** For what has to go on as long as the application does: a task that fails begins anew, with all that it has started. */
export const restartable = (
  { name: failingSaga, log, maxAttempts = 1000 }: Options,
  saga: () => SagaGenerator<unknown>,
) =>
  function* restart(): SagaGenerator<void> {
    for (let attempt = 1; attempt <= maxAttempts; attempt += 1) {
      try {
        yield* call(saga);
        return;
      } catch (error) {
        log.error("saga restarted due to error", error, { failingSaga, attempt });
      }
    }
    log.log("saga failed", { failingSaga });
  };
