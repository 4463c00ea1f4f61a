import { call, put, race, type SagaGenerator, select, take, takeLatest } from "typed-redux-saga";
import {
  cancelDeviceDiscovery,
  clearDevicesInGroup,
  disconnectFromDevice,
  discoverDevices,
  END_EVENTS,
  initializeBle,
  isBLEPoweredOn,
  selectBleDevice,
  selectBleLocationStatus,
  setMtuSize,
} from "../../bluetooth/state/ble";
import { prepBle } from "../../bluetooth/steps/ble";
import { waitForDeviceAction } from "../../bluetooth/steps/deviceActions";
import { retryEffect } from "../../core/async/retry";
import { within } from "../../core/async/within";
import { HTTP_CREATED, sensorHubs } from "../../core/constants";
import {
  APPLY_CHARACTERISTIC_UUID,
  CONNECT_KEVRA_CHARACTERISTIC_UUID,
  CONNECT_WIFI_CHARACTERISTIC_UUID,
  DOMAIN_CHARACTERISTIC_UUID,
  HUB_ERROR_APPLY_WRITE,
  HUB_ERROR_CONNECT_WIFI,
  HUB_ERROR_DOMAIN_WRITE,
  HUB_ERROR_FIND,
  HUB_ERROR_NETWORK_WRITE,
  HUB_ERROR_PASSWORD_WRITE,
  HUB_ERROR_SELECT,
  HUB_ERROR_TOKEN_WRITE,
  PASSWORD_CHARACTERISTIC_UUID,
  SENSOR_HUB_ADVERTISEMENT_UUID,
  SENSOR_HUB_SERVICE_UUID,
  SERIAL_NUMBER_CHARACTERISTIC_UUID,
  SSID_CHARACTERISTIC_UUID,
  TOKEN_CHARACTERISTIC_UUID,
} from "../../core/equipment";
import { getErrorMessage } from "../../core/text/errorMessage";
import { getTime } from "../../core/time/serverTime";
import { getDeviceAuthorization } from "../../http/deviceAuthorization";
import { request } from "../../http/endpoint";
import { selectDomain } from "../../state/auth/deviceAuth";
import {
  configureHubToken,
  connectToKevra,
  connectToWifi,
  disconnectHub,
  discoverSensorHubs,
  hubFailed,
  hubNetworkList,
  hubStageReached,
  readHubWifi,
  receivedSerialNumber,
  selectGatewaySetup,
  selectSensorHub,
  SENSOR_HUB_GROUP_ID,
  sensorsResetState,
  setWifiConnectSupported,
} from "../state/gatewaySetup";
import { HubError, lostConnection, readHub, readNetworks, sendCommand, writeValue } from "./hubValues";

// Milliseconds.
const DISCOVERY_DURATION = 30_000;
const SELECT_TIMEOUT = 40_000;
/** In bytes. */
const LARGEST_PACKET = 512;

/** For failures without a number of their own: the server's log tells more about them. */
const NO_CODE = 0;

/** Searches for gateways. With Bluetooth off, the search begins once it is on. */
function* discoverHubs(): SagaGenerator<void> {
  if (!(yield* select(isBLEPoweredOn)) || (yield* select(selectBleLocationStatus))) {
    yield* put(initializeBle());
    const { isCancelled } = yield* race({
      isOn: take("BLE_POWERED_ON"),
      isCancelled: take(cancelDeviceDiscovery),
    });
    if (isCancelled) return;
  }
  yield* put(clearDevicesInGroup(SENSOR_HUB_GROUP_ID));
  yield* put(
    discoverDevices({
      timeout: DISCOVERY_DURATION,
      advertisementUuids: [SENSOR_HUB_ADVERTISEMENT_UUID],
      groupId: SENSOR_HUB_GROUP_ID,
    }),
  );
}

function* selectHub(deviceUuid: string): SagaGenerator<void> {
  if (!(yield* select(selectBleDevice, { deviceUuid })))
    throw new HubError(HUB_ERROR_FIND, "Unable to find hub.");
  const discovery = { timeout: DISCOVERY_DURATION };
  try {
    const isReady = yield* within(SELECT_TIMEOUT, function* () {
      yield* prepBle({ deviceUuid }, discovery, SENSOR_HUB_SERVICE_UUID);
      return true;
    });
    if (isReady) {
      // Larger packets bring values and the list of networks in fewer steps.
      yield* put(setMtuSize({ deviceUuid, size: LARGEST_PACKET }));
      return;
    }
  } catch {
    // The error below tells of it.
  }
  throw new HubError(HUB_ERROR_SELECT, "Unable to connect to hub.");
}

function* readWifi(deviceUuid: string): SagaGenerator<void> {
  // A page may have no address of its server, as it needs none. Gateways do.
  const domain = (yield* select(selectDomain)) || location.origin;
  yield* writeValue(deviceUuid, DOMAIN_CHARACTERISTIC_UUID, domain, HUB_ERROR_DOMAIN_WRITE);
  yield* put(hubStageReached("domain"));
  yield* put(hubNetworkList(yield* readNetworks(deviceUuid)));
}

function* joinNetwork(deviceUuid: string, networkName: string, password: string): SagaGenerator<void> {
  const readSerialNumber = () => readHub(deviceUuid, SERIAL_NUMBER_CHARACTERISTIC_UUID);
  // Read twice, since after a failure by chance the gateway would be taken for one without a serial number.
  yield* put(receivedSerialNumber((yield* readSerialNumber()) ?? (yield* readSerialNumber()) ?? ""));
  yield* writeValue(deviceUuid, SSID_CHARACTERISTIC_UUID, networkName, HUB_ERROR_NETWORK_WRITE);
  yield* put(hubStageReached("networkName"));
  yield* writeValue(deviceUuid, PASSWORD_CHARACTERISTIC_UUID, password, HUB_ERROR_PASSWORD_WRITE);
  yield* put(hubStageReached("password"));
  // Gateways with this command can also tell why it failed.
  const isSupported = (yield* readHub(deviceUuid, CONNECT_WIFI_CHARACTERISTIC_UUID)) !== undefined;
  yield* put(setWifiConnectSupported(isSupported));
  if (isSupported)
    yield* sendCommand(deviceUuid, CONNECT_WIFI_CHARACTERISTIC_UUID, "connect", HUB_ERROR_CONNECT_WIFI);
  yield* put(hubStageReached("network"));
}

interface TokenAnswer {
  readonly data?: { readonly sensorHub?: { readonly token?: string } };
}

/** Adds a gateway to the server, and gives the token by which the server will know it. */
const createHub = async (name: string): Promise<string> => {
  const headers = await getDeviceAuthorization();
  const { status, data } = await retryEffect(() =>
    request<TokenAnswer>({ method: "post", endpoint: `{domain}${sensorHubs}` }, { name }, { headers }),
  );
  const token = data.data?.sensorHub?.token;
  if (status !== HTTP_CREATED || !token) throw new HubError(NO_CODE, "ERROR CREATING HUB");
  return token;
};

function* registerWithToken(deviceUuid: string, hubName: string): SagaGenerator<void> {
  // Without a name nobody could tell it from the others.
  const token = yield* call(createHub, hubName || `Hub ${getTime()}`);
  yield* put(hubStageReached("tokenReceived"));
  yield* writeValue(deviceUuid, TOKEN_CHARACTERISTIC_UUID, token, HUB_ERROR_TOKEN_WRITE);
  yield* put(hubStageReached("token"));
  if ((yield* select(selectGatewaySetup)).isWifiConnectSupported)
    yield* writeValue(deviceUuid, CONNECT_KEVRA_CHARACTERISTIC_UUID, "connect", NO_CODE);
  else yield* sendCommand(deviceUuid, APPLY_CHARACTERISTIC_UUID, "apply", HUB_ERROR_APPLY_WRITE);
  yield* put(hubStageReached("finished"));
}

function* startWork(deviceUuid: string): SagaGenerator<void> {
  // A gateway without a token has to be told that the server knows it.
  yield* writeValue(deviceUuid, CONNECT_KEVRA_CHARACTERISTIC_UUID, "force", NO_CODE);
  yield* put(hubStageReached("finished"));
}

/** Connects to a gateway and does the work. Then it watches the connection until there is another request. */
function* withHub(deviceUuid: string, work: () => SagaGenerator<void>): SagaGenerator<void> {
  const loseConnection = () => waitForDeviceAction(END_EVENTS, { deviceUuid });
  try {
    yield* selectHub(deviceUuid);
    const { end } = yield* race({ end: call(loseConnection), done: call(work) });
    if (!end) yield* call(loseConnection);
    throw lostConnection();
  } catch (error) {
    const code = error instanceof HubError ? error.code : NO_CODE;
    yield* put(hubFailed({ code, message: getErrorMessage(error) }));
  }
}

const requests = [
  selectSensorHub,
  readHubWifi,
  connectToWifi,
  configureHubToken,
  connectToKevra,
  disconnectHub,
  sensorsResetState,
];

function* carryOut(action: ReturnType<(typeof requests)[number]>): SagaGenerator<void> {
  if (sensorsResetState.match(action)) return;
  const { deviceUuid } = action.payload;
  if (disconnectHub.match(action)) yield* put(disconnectFromDevice({ deviceUuid }));
  else
    yield* withHub(deviceUuid, function* () {
      if (readHubWifi.match(action)) yield* readWifi(deviceUuid);
      else if (connectToWifi.match(action))
        yield* joinNetwork(deviceUuid, action.payload.networkName, action.payload.password);
      else if (configureHubToken.match(action)) yield* registerWithToken(deviceUuid, action.payload.hubName);
      else if (connectToKevra.match(action)) yield* startWork(deviceUuid);
    });
}

/** Connects gateways to their network. A new request ends the one before, and each has a time limit. */
export function* hubManagerSaga(): SagaGenerator<void> {
  yield* takeLatest(discoverSensorHubs, discoverHubs);
  yield* takeLatest(requests, carryOut);
}
