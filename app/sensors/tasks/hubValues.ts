import { buffers } from "redux-saga";
import { actionChannel, put, type SagaGenerator, select, take } from "typed-redux-saga";
import {
  type BleAction,
  bleCharacteristicRead,
  isConnectionOver,
  selectBleDevice,
  writeCharacteristic,
} from "../../bluetooth/state/ble";
import {
  readBleCharacteristic,
  setBleCharacteristicNotification,
  waitForAnswer,
} from "../../bluetooth/steps/ble";
import { within } from "../../core/async/within";
import {
  HUB_ERROR_DISCONNECTED,
  SENSOR_HUB_SERVICE_UUID,
  WIFI_CHARACTERISTIC_UUID,
} from "../../core/equipment";
import { logSensors } from "../../core/logging";
import { isRecord } from "../../core/records/json";
import { unhex } from "../../platform/hex";
import type { HubFailure, HubNetworks } from "../state/gatewaySetup";

const NETWORKS_TIMEOUT = 30_000;

/** Ends a request to a gateway. */
export class HubError extends Error implements HubFailure {
  override readonly name = "HubError";

  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message);
  }
}

export const lostConnection = (): HubError =>
  new HubError(HUB_ERROR_DISCONNECTED, "The gateway no longer answers.");

/**
 * Reads a text that came in pieces. Each piece ends at its first empty byte. Letters beyond ASCII may be cut between
 * two pieces.
 */
export const readText = (...pieces: readonly string[]): string => {
  const bytes = pieces.flatMap((piece) => {
    const all = [...unhex(piece)];
    const end = all.indexOf(0);
    return end < 0 ? all : all.slice(0, end);
  });
  return new TextDecoder().decode(Uint8Array.from(bytes));
};

/** Throws when the connection has ended, or no answer came in time. */
const expectAnswer = (answer: BleAction | undefined): BleAction => {
  if (!answer || isConnectionOver(answer.type)) throw lostConnection();
  return answer;
};

/** Throws an error with this code when the gateway refuses the value. */
export function* writeValue(
  deviceUuid: string,
  characteristicUuid: string,
  value: string,
  errorCode: number,
): SagaGenerator<void> {
  yield* put(
    writeCharacteristic({
      deviceUuid,
      serviceUuid: SENSOR_HUB_SERVICE_UUID,
      characteristicUuid,
      behavior: "WRITE",
      // Of a value that comes in several writes, gateways keep only the last piece.
      isWhole: true,
      value,
    }),
  );
  const answer = yield* waitForAnswer(
    ["BLE_WRITE_CHARACTERISTIC", "BLE_WRITE_CHARACTERISTIC_FAILED", "BLE_CHARACTERISTIC_NOT_FOUND"],
    { deviceUuid },
    characteristicUuid,
  );
  if (expectAnswer(answer).type !== "BLE_WRITE_CHARACTERISTIC")
    throw new HubError(errorCode, "Characteristic failure.");
}

/** Reads a text. Gives undefined when the gateway has no such value. */
export function* readHub(deviceUuid: string, characteristicUuid: string): SagaGenerator<string | undefined> {
  const answer = yield* readBleCharacteristic(deviceUuid, SENSOR_HUB_SERVICE_UUID, characteristicUuid);
  const { value } = expectAnswer(answer).payload;
  return value === undefined ? undefined : readText(value);
}

/** Sends a command that the gateway carries out at once. If that fails, the error has the gateway's reason. */
export function* sendCommand(
  deviceUuid: string,
  characteristicUuid: string,
  command: string,
  errorCode: number,
): SagaGenerator<void> {
  try {
    yield* writeValue(deviceUuid, characteristicUuid, command, errorCode);
  } catch (error) {
    if (!(error instanceof HubError) || error.code !== errorCode) throw error;
    throw new HubError(errorCode, (yield* readHub(deviceUuid, characteristicUuid)) || error.message);
  }
}

/** Collects the list of networks, which comes in pieces. The last piece ends with an empty byte. */
function* receiveNetworks(deviceUuid: string): SagaGenerator<string> {
  const place = [deviceUuid, SENSOR_HUB_SERVICE_UUID, WIFI_CHARACTERISTIC_UUID] as const;
  const told = yield* actionChannel(
    bleCharacteristicRead,
    buffers.expanding<ReturnType<typeof bleCharacteristicRead>>(),
  );
  try {
    yield* setBleCharacteristicNotification(...place, 1);
    const pieces: string[] = [];
    while (!pieces.at(-1)?.endsWith("00")) {
      const { payload } = yield* take(told);
      if (payload.deviceUuid === deviceUuid && payload.characteristicUuid === WIFI_CHARACTERISTIC_UUID)
        pieces.push(payload.value ?? "");
    }
    return readText(...pieces);
  } finally {
    told.close();
    yield* setBleCharacteristicNotification(...place, 0);
  }
}

/** Gives no networks if there is no readable answer: people can type the name. */
export function* readNetworks(deviceUuid: string): SagaGenerator<HubNetworks> {
  const { services } = (yield* select(selectBleDevice, { deviceUuid })) ?? {};
  if (!services?.[SENSOR_HUB_SERVICE_UUID]?.characteristics?.[WIFI_CHARACTERISTIC_UUID]) return {};
  const text = yield* within(NETWORKS_TIMEOUT, () => receiveNetworks(deviceUuid));
  try {
    const networks: unknown = JSON.parse(text ?? "{}");
    if (isRecord(networks)) return networks as HubNetworks;
  } catch (error) {
    logSensors.error("Hub Network Parse Error", error);
  }
  return {};
}
