import { call, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult, type Outcome, type Step } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { within } from "../../core/async/within";
import { getErrorMessage } from "../../core/text/errorMessage";
import { selectShouldAllowRetries } from "../../state/settings/selectors";
import { CoreErrors } from "../errors/groups";

// Combines steps that talk to devices: with a time limit, or several attempts. All of them may fail, and a cancellation
// reaches every step inside.

const codeOf = (error: unknown): string | undefined =>
  (error as { readonly code?: string } | undefined)?.code;

/** Whether the message may have arrived in spite of the error. */
export const isNotConfirmed = (error: unknown): boolean => codeOf(error) === CoreErrors.CODES.NOT_CONFIRMED;

/** Describes an error for the log: by its code, or else by its message. */
export const describeFailure = (error: unknown): string => codeOf(error) ?? getErrorMessage(error);

/**
 * Limits the time of some work, and gives nothing when it takes too long. Then, and when the work fails or is
 * cancelled, `giveUp` drops what is still being sent, since it will be sent again.
 */
export function* inTime<Result>(
  milliseconds: number,
  work: () => Promise<Result>,
  giveUp: () => unknown,
): SagaGenerator<Outcome<Result> | undefined> {
  let outcome: Outcome<Result> | undefined;
  try {
    outcome = yield* within(milliseconds, () => effectResult(() => call(work)));
    return outcome;
  } finally {
    if (!outcome || outcome.err) giveUp();
  }
}

/** All attempts have failed. */
export class RetryError extends Error {
  override readonly name = "RetryError";
  constructor(readonly results: readonly Outcome[]) {
    super(JSON.stringify(results.map(({ err }) => codeOf(err) ?? null)));
  }
}

interface RetryOptions<Result> {
  readonly maxAttempts?: number;
  /** Whether to stop after this attempt. By default the first success ends the attempts. */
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
    // No further attempt, since a message that has arrived unconfirmed would arrive twice.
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
