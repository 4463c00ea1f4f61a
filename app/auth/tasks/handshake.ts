import { call, put, type SagaGenerator, select, take } from "typed-redux-saga";
import {
  AUTH_CODE_ACCEPTED,
  DEVICE_APPROVED,
  DEVICE_CONFIRMED,
  INVALID_AUTH_CODE,
} from "../../core/constants";
import { onError } from "../../core/logging";
import { getMinRequiredAuthInfo, LocationDataService } from "../../credentials/locationData";
import { storePersonalMode } from "../../credentials/personalMode";
import { hydrateStoredLocations, setCurrentLocation } from "../../credentials/storedLocations";
import { refreshGraphQLCredentials } from "../../credentials/tokens";
import { hasStatus } from "../../http/hasStatus";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { push } from "../../router/state";
import {
  checkDeviceApproval,
  clearAuthState,
  type DeviceAuthFields,
  deviceAuthResponse,
  DeviceMode,
  selectDeviceAuthState,
  selectDeviceConfiguration,
} from "../../state/auth/deviceAuth";
import type { LocationCredentials } from "../../state/auth/storedLocations";
import {
  selectStartupStep,
  setStartupError,
  setStartupLoading,
  setStartupStep,
  START_UP_STEP,
} from "../../state/startup";
import { askServer, getDefaultDeviceName } from "../deviceStatus";

/** What holds for all requests of one turn. */
interface Turn {
  readonly deviceName: string;
  readonly physicalDeviceId: string | null | undefined;
  readonly userId: string | null | undefined;
}

/** Tells the server that its approval has arrived. Gives the last answer that counts. */
function* confirm(approval: DeviceAuthFields, turn: Turn): SagaGenerator<DeviceAuthFields> {
  const { deviceKey, statusCode } = approval;
  const connection = yield* select(selectDeviceAuthState);
  yield* put(deviceAuthResponse(approval));
  yield* put(setStartupLoading(true));
  try {
    const answer = yield* call(askServer, connection, { deviceKey, statusCode, ...turn });
    if (hasStatus(answer, DEVICE_CONFIRMED)) {
      yield* put(setStartupError(null));
      yield* call(refreshGraphQLCredentials, { deviceKey, caller: "deviceAuth" });
      yield* put(setStartupStep(START_UP_STEP.DEVICE_AUTH_COMPLETE));
    }
    return answer;
  } catch (error) {
    onError("DeviceConfirmationRequestError", error);
    yield* put(clearAuthState());
    yield* put(setStartupError(error));
    return approval;
  } finally {
    yield* put(setStartupLoading(false));
  }
}

/** One question about the connection as it is by now. */
function* ask(fields: DeviceAuthFields): SagaGenerator<DeviceAuthFields> {
  return yield* call(askServer, yield* select(selectDeviceAuthState), fields);
}

interface ConnectedDevice {
  readonly authInfo: LocationCredentials;
  readonly deviceMode: DeviceMode;
  /** The database id of the person whom the device belongs to. */
  readonly personId: string | null;
}

/**
 * Connects the device to a location. Each choice made on the set-up screens, and each request to look again, is
 * one turn of questions to the server; what is sent during a turn is not seen.
 */
export function* deviceAuth(): SagaGenerator<ConnectedDevice> {
  yield* put(clearAuthState());
  let physicalDeviceId: string | null | undefined;
  // A turn that only looks again names neither mode nor person, so the last choice counts.
  let deviceMode: DeviceMode = DeviceMode.Shared;
  let personId: string | null = null;

  while ((yield* select(selectStartupStep)) !== START_UP_STEP.DEVICE_AUTH_COMPLETE) {
    const action = yield* take([selectDeviceConfiguration, checkDeviceApproval]);
    const choice = selectDeviceConfiguration.match(action) ? action.payload : undefined;
    if (choice) {
      deviceMode = choice.deviceMode;
      personId = choice.userId ?? null;
    }
    const userId = choice?.userId;
    const deviceName = getDefaultDeviceName();
    let answer: DeviceAuthFields;

    yield* put(setStartupLoading(true));
    try {
      yield* put(setStartupError(null));
      answer = yield* ask({
        deviceMode: choice?.deviceMode,
        authCode: choice?.locationAuthCode,
        physicalDeviceId,
        userId,
      });
      physicalDeviceId = answer.physicalDeviceId;
      if (hasStatus(answer, AUTH_CODE_ACCEPTED)) {
        yield* put(deviceAuthResponse(answer));
        answer = yield* ask({ deviceName, physicalDeviceId, userId });
      } else if (hasStatus(answer, INVALID_AUTH_CODE)) {
        yield* put(setStartupStep(START_UP_STEP.QR_CODE_INVALID));
        yield* put(push(SETUP_ROUTES.QR_CODE_INVALID));
      }
    } catch (error) {
      onError("DeviceStatusNetworkError", error);
      // Whoever waits for approval goes on waiting: a code can be used only once.
      if (choice) yield* put(clearAuthState());
      yield* put(setStartupError(error));
      continue;
    } finally {
      yield* put(setStartupLoading(false));
    }

    if (hasStatus(answer, DEVICE_APPROVED)) {
      answer = yield* confirm(answer, { deviceName, physicalDeviceId, userId });
    } else if (hasStatus(answer, DEVICE_CONFIRMED)) {
      yield* put(setStartupStep(START_UP_STEP.DEVICE_AUTH_COMPLETE));
    }
    yield* put(deviceAuthResponse({ ...answer, mode: DeviceMode.Shared }));
  }
  return yield* keepConnection(deviceMode, personId);
}

/** The next start opens this location. */
function* keepConnection(deviceMode: DeviceMode, personId: string | null): SagaGenerator<ConnectedDevice> {
  const authInfo = getMinRequiredAuthInfo(yield* select(selectDeviceAuthState));
  const { locationId } = authInfo;
  yield* call(LocationDataService.setLocationData, locationId, authInfo);
  yield* call(storePersonalMode, locationId, { deviceMode, personId });
  yield* call(hydrateStoredLocations);
  yield* call(setCurrentLocation, locationId);
  return { authInfo, deviceMode, personId };
}
