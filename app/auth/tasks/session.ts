import { call, put, race, type SagaGenerator, select, spawn, take, takeEvery } from "typed-redux-saga";
import { noteActivity } from "../../core/application/activity";
import { attempt } from "../../core/async/attempt";
import { pause } from "../../core/async/pause";
import { setContextInfo } from "../../core/context";
import { toGlobalId, getId } from "../../core/globalId";
import { logGeneral } from "../../core/logging";
import { refreshGraphQLCredentials, shouldRefreshToken, updateGraphQLToken } from "../../credentials/tokens";
import { clearCookies } from "../../help/clearCookies";
import { AuthHttpClient, getResponseToken } from "../../http/authHttpClient";
import type { HttpResponse } from "../../http/httpClient";
import {
  getCompanyLocationDeviceIds,
  selectAuthDomain,
  selectDeviceAuthState,
  selectDevicePersonId,
  selectSharedToken,
  updateItem,
} from "../../state/auth/deviceAuth";
import {
  askForGraphQLToken,
  startFetchingGraphQLToken,
  updatePersonalGraphQLToken,
  resetTimer,
  userLogin,
  userLoginDone,
  userLogout,
  userLogoutDone,
} from "../../state/auth/personAuth";
import { syncDown, syncDownDone, syncManual } from "../../state/syncInfo";
import { waitForConnection } from "../../sync/tasks/waitForConnection";
import { findOwner } from "../deviceOwner";

const TRIES = 3;
/** Milliseconds. */
const FIRST_PAUSE = 1000;
const LONGEST_PAUSE = 60_000;
/** The line is back, a sync has worked, or somebody wants something of the server: the next try may succeed. */
const chances = [syncDown, syncDownDone, syncManual, askForGraphQLToken];

const refreshDeviceToken = () => refreshGraphQLCredentials({ useCached: true, caller: "personalToken" });

/**
 * Asks for a token until there is one, ever more seldom while none comes. Each round of tries reads the device's credentials
 * again.
 */
function* fetchToken(ask: () => SagaGenerator<HttpResponse>): SagaGenerator<string> {
  for (let wait = FIRST_PAUSE; ; wait = Math.min(2 * wait, LONGEST_PAUSE)) {
    yield* waitForConnection();
    // Announced first, so that requests of this person wait for the token.
    yield* put(startFetchingGraphQLToken());
    // The request needs the device's own token, which may have expired in a night without a network.
    yield* call(attempt, "DEVICE_TOKEN_NOT_REFRESHED", refreshDeviceToken);
    for (let tries = 0; tries < TRIES; tries += 1) {
      try {
        const token = getResponseToken(yield* ask());
        if (token) return token;
      } catch {
        // The HTTP client has logged the error.
      }
    }
    yield* race({ pause: call(pause, wait), chance: take(chances) });
  }
}

function* askForSharedDevice(personId: string): SagaGenerator<HttpResponse> {
  const authDomain = yield* select(selectAuthDomain);
  const deviceToken = yield* select(selectSharedToken);
  const { deviceKey } = yield* select(getCompanyLocationDeviceIds);
  return yield* call(AuthHttpClient.getSharedDevicePersonalToken, authDomain, deviceToken ?? "", {
    personId: getId(personId) ?? "",
    deviceKey: deviceKey ?? "",
  });
}

/** `personId` is a global id. Ends with the sign-out, so that a late token never gets to the next person. */
function* fetchPersonalTokenForSharedMode(personId: string): SagaGenerator<void> {
  // The owner of a device gets theirs at its start.
  if (yield* select(selectDevicePersonId)) return;
  const { token } = yield* race({
    token: call(fetchToken, () => askForSharedDevice(personId)),
    signedOut: take(userLogout),
  });
  if (token) yield* put(updatePersonalGraphQLToken(token));
}

/**
 * `personId` is a database id. Never ends early: on a device that belongs to one person, signing out deletes all data.
 */
export function* fetchPersonalTokenForPersonalMode(personId: string): SagaGenerator<void> {
  const token = yield* call(fetchToken, function* () {
    const deviceToken = yield* select(selectSharedToken);
    return yield* call(AuthHttpClient.getPersonalToken, deviceToken ?? "", personId);
  });
  const store = () => updateGraphQLToken(token, true);
  // When the token can't be stored, as on a full device, it is still used in this run.
  if (!(yield* call(attempt, "PERSONAL_TOKEN_NOT_STORED", store)))
    yield* put(updatePersonalGraphQLToken(token));
}

/** Signs people in and out, one after the other. A sign-in is ignored while somebody is signed in. */
export function* authSaga(): SagaGenerator<never> {
  // Measuring and weighing count as activity, since people may not touch the screen for a long time.
  yield* takeEvery(resetTimer, noteActivity);
  for (;;) {
    const { person, timeoutSeconds } = (yield* take(userLogin)).payload;
    setContextInfo({ personId: person.id, person: { ...person } });
    yield* spawn(fetchPersonalTokenForSharedMode, person.id);
    yield* put(userLoginDone(person, timeoutSeconds));

    const { forceLogout } = (yield* take(userLogout)).payload;
    yield* put(updatePersonalGraphQLToken(null));
    logGeneral("USER_LOGOUT", { caller: forceLogout ? "login timeout" : "logout button" });
    setContextInfo({ personId: null, person: null });
    // Not awaited, or a sign-in in that time would be missed.
    yield* spawn(clearCookies);
    yield* put(userLogoutDone());
  }
}

/** Signs the owner of the device in at the start. A shared device has none, and whoever used it before is signed out. */
export function* autoLoginPerson(personalToken?: string | null): SagaGenerator<void> {
  if (!(yield* select(selectDevicePersonId))) {
    // Not awaited, as the first screen comes next.
    yield* spawn(clearCookies);
    return;
  }
  try {
    const personId = (yield* call(findOwner))?.id ?? null;
    yield* put(updateItem("userId", personId));
    if (!personId) {
      // Whoever uses the device signs in with the PIN, until a start finds its owner.
      logGeneral("DEVICE_OWNER_UNKNOWN");
      return;
    }
    const { authKeyId } = yield* select(selectDeviceAuthState);
    if (!personalToken || shouldRefreshToken(personalToken, authKeyId))
      yield* spawn(fetchPersonalTokenForPersonalMode, personId);
    else yield* put(updatePersonalGraphQLToken(personalToken));

    const { readPerson } = yield* call(() => import("../readPerson"));
    const person = yield* call(readPerson, toGlobalId("Person", personId));
    if (person) yield* put(userLogin(person, 0));
  } catch (error) {
    // The owner can still sign in with the PIN.
    logGeneral.error("DEVICE_OWNER_NOT_READ", error);
  }
}
