import { all, call, put, type SagaGenerator } from "typed-redux-saga";
import { INVALID_AUTH_CODE } from "../../core/constants";
import { onError } from "../../core/logging";
import { DeviceHttpClient } from "../../http/deviceHttpClient";
import { hasStatus } from "../../http/hasStatus";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { push } from "../../router/state";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import { setStartupError, setStartupLoading, setStartupStep, START_UP_STEP } from "../../state/startup";
import { personalAuth } from "../accountSignIn";
import { type locationAccessRequest, setLocationAccess, setPersonalAccess } from "../state/locationAccess";

/** Signs in with an account during the set-up, and opens the choice of locations. */
export function* getAvailableDeviceAccess({
  payload: { email, password },
}: ReturnType<typeof locationAccessRequest>): SagaGenerator<void> {
  yield* put(setStartupError(null));
  yield* put(setStartupLoading(true));
  try {
    const { codes, person } = yield* all({
      codes: call(DeviceHttpClient.getAuthCodes, email, password),
      person: call(personalAuth, email, password),
    });
    const { statusCode, access = [] } = codes.data;
    if (hasStatus({ statusCode }, INVALID_AUTH_CODE)) {
      yield* put(deviceAuthResponse({ statusCode }));
      return;
    }
    yield* put(setLocationAccess(access));
    if (access.length === 0) {
      yield* put(push(SETUP_ROUTES.NO_LOCATIONS));
      return;
    }
    yield* put(setPersonalAccess(person));
    yield* put(setStartupStep(START_UP_STEP.CHOOSE_LOCATION_AUTH_CODE));
    yield* put(push(SETUP_ROUTES.CHOOSE_LOCATION_AUTH_CODE));
  } catch (error) {
    yield* put(setStartupError(error));
    onError("AUTH_CODE_REQUEST_ERROR", error);
  } finally {
    yield* put(setStartupLoading(false));
  }
}
