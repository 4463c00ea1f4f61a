import { call, fork, put, type SagaGenerator, select, takeEvery } from "typed-redux-saga";
import { pauseOrReturn } from "../../core/async/pause";
import { now } from "../../core/time";
import { userLoginDone } from "../../state/auth/personAuth";
import { selectIsDefaultRangeOver, updateLogbookDateRangeFilter } from "../state/logbook";

const ONE_HOUR = 3600_000;

/**
 * Waits until just after midnight, so that new entries are in the range. At most an hour, since the device's clock may
 * be set meanwhile.
 */
const getPause = (): number => Math.min(ONE_HOUR, now().endOf("day").diff(now()) + 1);

function* followDays(): SagaGenerator<never> {
  for (;;) {
    yield* call(pauseOrReturn, getPause());
    if (yield* select(selectIsDefaultRangeOver)) yield* put(updateLogbookDateRangeFilter());
  }
}

/** Moves the default range on each day, also when nobody opens the logbook: its badge counts within that range. */
export function* keepLogbookRangeCurrent(): SagaGenerator<void> {
  yield* fork(followDays);
  yield* takeEvery(userLoginDone, function* () {
    yield* put(updateLogbookDateRangeFilter());
  });
}
