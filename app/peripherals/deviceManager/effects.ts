import { call, race, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult, type Outcome, type Step } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { getErrorMessage } from "../../core/text/errorMessage";
import { selectShouldAllowRetries } from "../../state/settings/selectors";
import { CoreErrors } from "../errors/groups";

// How steps that talk to devices are put together. All of them may fail; being cancelled passes through everywhere.

const codeOf = (error: unknown): string | undefined =>
  (error as { readonly code?: string } | undefined)?.code;

/** Whether what was sent may have arrived all the same. */
export const isNotConfirmed = (error: unknown): boolean => codeOf(error) === CoreErrors.CODES.NOT_CONFIRMED;

/** For logs: what an error is called, or else what it says. */
export const describeFailure = (error: unknown): string => codeOf(error) ?? getErrorMessage(error);

/**
 * Gives nothing when the work takes too long. Then, when it fails, and when nobody waits for it any more, `giveUp` sees to it
 * that what is still on its way does not arrive: it will be sent again.
 */
export function* inTime<Result>(
  milliseconds: number,
  work: () => Promise<Result>,
  giveUp: () => unknown,
): SagaGenerator<Outcome<Result> | undefined> {
  let outcome: Outcome<Result> | undefined;
  try {
    ({ outcome } = yield* race({
      outcome: call(effectResult<Result>, () => call(work)),
      isLate: call(pause, milliseconds),
    }));
    return outcome;
  } finally {
    if (!outcome || outcome.err) giveUp();
  }
}

/** No attempt went well. */
export class RetryError extends Error {
  override readonly name = "RetryError";
  constructor(readonly results: readonly Outcome[]) {
    super(JSON.stringify(results.map(({ err }) => codeOf(err) ?? null)));
  }
}

interface RetryOptions<Result> {
  readonly maxAttempts?: number;
  /** Whether an attempt is the last. Without it the first success is. */
  readonly stopCondition?: (outcome: Outcome<Result>) => boolean;
  /** Milliseconds. */
  readonly delayBetweenAttempts?: number;
}

export function* retry<Result>(
  step: Step<Result>,
  { maxAttempts = 3, delayBetweenAttempts, stopCondition = ({ err }) => !err }: RetryOptions<Result> = {},
): SagaGenerator<Result> {
  const attempts = (yield* select(selectShouldAllowRetries)) ? maxAttempts : 1;
  const results: Outcome<Result>[] = [];
  for (;;) {
    const outcome = yield* effectResult(step);
    // What has arrived without being confirmed would arrive twice.
    if (isNotConfirmed(outcome.err)) throw outcome.err;
    results.push(outcome);
    if (stopCondition(outcome)) {
      if (outcome.err) throw new RetryError(results);
      return outcome.res as Result;
    }
    if (delayBetweenAttempts) yield* call(pause, delayBetweenAttempts);
    if (results.length >= attempts) throw new RetryError(results);
  }
}
