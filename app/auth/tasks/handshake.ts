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

/** Fields that all requests of one round share. */
interface Turn {
  readonly deviceName: string;
  readonly physicalDeviceId: string | null | undefined;
  readonly userId: string | null | undefined;
}

/** Confirms to the server that its approval has come. Gives the last valid answer. */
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

/** Sends one request with the present state of the connection. */
function* ask(fields: DeviceAuthFields): SagaGenerator<DeviceAuthFields> {
  return yield* call(askServer, yield* select(selectDeviceAuthState), fields);
}

interface ConnectedDevice {
  readonly authInfo: LocationCredentials;
  readonly deviceMode: DeviceMode;
  /** The account with which the device was connected. */
  readonly personId: string | null;
}

/**
 * Connects the device to a location. Each choice on a set-up screen, and each check for approval, begins a round of
 * requests. Actions that come during a round are ignored.
 */
export function* deviceAuth(): SagaGenerator<ConnectedDevice> {
  yield* put(clearAuthState());
  let physicalDeviceId: string | null | undefined;
  // Kept from the last choice, since a check for approval has neither.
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
      // After a failed check the device goes on waiting for approval, because its code can't be used twice.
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

/** Stores the connection, so that the next start opens this location. */
function* keepConnection(deviceMode: DeviceMode, personId: string | null): SagaGenerator<ConnectedDevice> {
  const authInfo = getMinRequiredAuthInfo(yield* select(selectDeviceAuthState));
  const { locationId } = authInfo;
  yield* call(LocationDataService.setLocationData, locationId, authInfo);
  yield* call(storePersonalMode, locationId, { deviceMode, personId });
  yield* call(hydrateStoredLocations);
  yield* call(setCurrentLocation, locationId);
  return { authInfo, deviceMode, personId };
}
