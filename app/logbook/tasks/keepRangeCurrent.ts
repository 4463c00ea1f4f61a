import { call, fork, put, type SagaGenerator, select, takeEvery } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { now } from "../../core/time";
import { userLoginDone } from "../../state/auth/personAuth";
import { selectIsDefaultRangeOver, updateLogbookDateRangeFilter } from "../state/logbook";

const ONE_HOUR = 3600_000;

/** What somebody writes a minute after midnight has to show. Never for long: the device's clock may be set meanwhile. */
const getPause = (): number => Math.min(ONE_HOUR, now().endOf("day").diff(now()) + 1);

function* followDays(): SagaGenerator<never> {
  for (;;) {
    yield* call(pause, getPause());
    if (yield* select(selectIsDefaultRangeOver)) yield* put(updateLogbookDateRangeFilter());
  }
}

/** The badge of the logbook counts within the range of its filter, which has to end today on a device that runs for weeks. */
export function* keepLogbookRangeCurrent(): SagaGenerator<void> {
  yield* fork(followDays);
  yield* takeEvery(userLoginDone, function* () {
    yield* put(updateLogbookDateRangeFilter());
  });
}
