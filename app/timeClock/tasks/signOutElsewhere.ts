import { call, race, type SagaGenerator, select, take } from "typed-redux-saga";
import { signOut } from "../../auth/login/signOut";
import { pause } from "../../core/async/pause";
import { getId } from "../../core/globalId";
import { dispatchAction } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import { dbManager, followTablesInTask } from "../../database";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import {
  selectAuthedPersonId,
  selectLoginTimeout,
  userLoginDone,
  userLogoutDone,
} from "../../state/auth/personAuth";
import { ALL_DAY } from "../rules/sessions";

/** In seconds. At the tablet of the clock, its window is open for ten and signs people out as it closes. */
const TIME_TO_READ = 15;

/**
 * Finds out whether person ?1 has clocked out or begun a break after the time ?2, also if they are back at work: others may
 * have gone on with their session meanwhile. A time that can't be read is a text, which is greater than ?3.
 */
const HAS_STOPPED = `SELECT 1 FROM ClockPunch punch
  LEFT JOIN ShiftActivity rest ON rest.clockPunchId = punch.parentId AND rest.active = 1
  WHERE punch.personId = ?1 AND punch.active = 1
    AND (punch.clockOut > ?2 AND punch.clockOut <= ?3 OR rest.startTime > ?2 AND rest.startTime <= ?3) LIMIT 1`;

/** Never returns, also while nobody is signed in. */
function* followSession(): SagaGenerator<never> {
  const personId = getId(yield* select(selectAuthedPersonId));
  const isForAllDay = (yield* select(selectLoginTimeout)) >= ALL_DAY;
  const since = nowInSeconds();
  return yield* followTablesInTask(["ClockPunch", "ShiftActivity"], function* () {
    if (!personId || isForAllDay) return;
    const given = [personId, since, nowInSeconds() + TIME_TO_READ];
    const stops = yield* call(() => dbManager.runReadQuery(HAS_STOPPED, given));
    if (stops.length === 0) return;
    yield* call(pause, TIME_TO_READ * 1000);
    signOut(dispatchAction, true);
  });
}

/**
 * Signs out whoever has clocked out or begun a break at another device since they signed in at this one. The next cook would
 * go on under their name.
 */
export function* signOutElsewhere(): SagaGenerator<void> {
  if (yield* select(selectIsPersonalOrEmployeeDevice)) return;
  for (;;) yield* race({ session: call(followSession), next: take([userLoginDone, userLogoutDone]) });
}
