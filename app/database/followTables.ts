import { buffers, eventChannel } from "redux-saga";
import { type SagaGenerator, take } from "typed-redux-saga";
import { onError } from "../core/logging";
import { clock, type TimerHandle } from "../platform/clock";
import dbManager from "./DBManager";

/**
 * A burst of answers is followed once, when it is over: reading a list of 500 items anew keeps a slow tablet busy for
 * as long as a tap may take.
 */
const PAUSE = 2000;
/** Downloaded files are noted for minutes. What else changes doesn't wait for the last of them. */
const LONGEST_WAIT = 30_000;

/** Followers whose tables have changed, while they wait for writing to pause. */
const waiting = new Set<() => void>();

/** Ends that wait after a download: it is complete, and people look for what came with it. */
export const followNow = (): void => waiting.forEach((follow) => follow());

/**
 * Calls `follow` after rows of these tables have changed, as soon as writing pauses or a download is complete. Null stands
 * for all tables. A failure is logged, and later changes are followed all the same. Gives the function that ends it.
 *
 * Queries of screens use `useLiveQuery` instead, and background tasks `followTablesInTask`.
 */
export const followTables = (
  tables: readonly string[] | null,
  follow: () => Promise<unknown> | void,
): (() => void) => {
  let pause: TimerHandle;
  let limit: TimerHandle;
  const stopWaiting = () => {
    clock.clearTimeout(pause);
    clock.clearTimeout(limit);
    limit = undefined;
    waiting.delete(run);
  };
  const run = async () => {
    stopWaiting();
    try {
      await follow();
    } catch (error) {
      noteFailure(error, tables);
    }
  };
  const stopHearing = dbManager.onChange((changed) => {
    if (tables && !changed.some((table) => tables.includes(table))) return;
    clock.clearTimeout(pause);
    pause = clock.setTimeout(run, PAUSE);
    limit ??= clock.setTimeout(run, LONGEST_WAIT);
    waiting.add(run);
  });
  return () => {
    stopHearing();
    stopWaiting();
  };
};

/**
 * Takes `step` after each such change, until the background task that called it ends. All changes during one step lead to
 * one more.
 */
export function* followTablesInTask(
  tables: readonly string[],
  step: () => SagaGenerator<unknown>,
): SagaGenerator<never> {
  const changes = eventChannel<true>((emit) => followTables(tables, () => emit(true)), buffers.sliding(1));
  try {
    for (;;) {
      yield* take(changes);
      try {
        yield* step();
      } catch (error) {
        noteFailure(error, tables);
      }
    }
  } finally {
    changes.close();
  }
}

const noteFailure = (error: unknown, tables: readonly string[] | null): void =>
  onError("CHANGE_NOT_FOLLOWED", error, { tables });
