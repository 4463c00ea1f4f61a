/*
 * Describes temperature probes to the device manager: how a name gives an id, which BLE
 * characteristic serves which message, and what can be asked. An operation sends messages that
 * have a code and mostly an empty body. The BLE interface looks the code up in `characteristics`
 * to find where to read or write, and the hexadecimal answer is decoded to text here. A new
 * message therefore needs both a code in TESTO_ACTIONS and an entry under `ble`.
 */
import type { SagaGenerator } from "typed-redux-saga";
import { DEVICE_INFORMATION_UUID } from "../../platform/bluetoothLowEnergy/kinds";
import type { DeviceMessage, MessageResult } from "../deviceManager/messages";
import { send, type SendOptions } from "../deviceManager/send";
import { hexArrayToString } from "../hexText";
import { defineCharacteristic, type DeviceType } from "./DeviceType";

/** The sorts of messages. */
export const TESTO_ACTIONS = {
  FIRMWARE: "TESTO_FIRMWARE",
  MANUFACTURER: "TESTO_MANUFACTURER",
  SERIAL: "TESTO_SERIAL",
  TEMPERATURE: "TESTO_TEMPERATURE",
  READ_TEMP_UNITS: "TESTO_READ_TEMP_UNITS",
  WRITE_TEMP_UNITS: "TESTO_WRITE_TEMP_UNITS",
  TPM: "TESTO_TPM",
} as const;

/** A probe's name is this and its number. */
const TESTO_PROBE_NAME_PREFIX = "MF-Handle ";
/** For searches by name. */
export const TESTO_PROBE_NAME_REGEX = `^${TESTO_PROBE_NAME_PREFIX}.*$`;

/**
 * Captures the digits right after the prefix and ignores what follows: "MF-Handle 12 kitchen"
 * gives "12". The id stays text, so "0042" keeps its zeros.
 */
const NUMBER = new RegExp(`^${TESTO_PROBE_NAME_PREFIX}(\\d+)`);

/**
 * Puts four digits into the first group, so "4590" gives 00004590-81B7-4047-8773-00DBA7A16ACD.
 */
const readingsServiceUuidFormat = (digits: string): string => `0000${digits}-81B7-4047-8773-00DBA7A16ACD`;
const READINGS_SERVICE_UUID = readingsServiceUuidFormat("4590");
/**
 * Reading and writing the unit share this characteristic but have two codes, because the BLE send
 * writes whenever an entry has a characteristic to write to.
 */
const UNITS_UUID = readingsServiceUuidFormat("4594");

const subscription = (digits: string) =>
  defineCharacteristic(READINGS_SERVICE_UUID, undefined, undefined, readingsServiceUuidFormat(digits));

/** The answer as text, which is empty where the probe has none. */
const decode = (result: MessageResult | undefined): string => hexArrayToString(result?.data);

/**
 * For a single message the result is decoded directly, while several messages give a list, as in
 * getDeviceInfo.
 */
function* ask(deviceId: string, message: DeviceMessage, options?: SendOptions): SagaGenerator<string> {
  return decode(yield* send(deviceId, [message], options));
}

const getTempUnits = (deviceId: string) => ask(deviceId, { body: "", code: TESTO_ACTIONS.READ_TEMP_UNITS });

// What developers ask a probe for. All fail as the send does.
const operations = {
  *getDeviceInfo(deviceId: string) {
    const results = yield* send(deviceId, [
      { body: "", code: TESTO_ACTIONS.FIRMWARE },
      { body: "", code: TESTO_ACTIONS.MANUFACTURER },
      { body: "", code: TESTO_ACTIONS.SERIAL },
    ]);
    // Results are matched to names by position, so the order here must follow the order of the
    // messages above.
    const [firmwareVersion, manufacturer, serialNumber] = results.map(decode);
    return { firmwareVersion, manufacturer, serialNumber };
  },
  *getTemperature(deviceId: string) {
    const message = { body: "", code: TESTO_ACTIONS.TEMPERATURE };
    return { temperature: yield* ask(deviceId, message, { waitForRead: true }) };
  },
  getTempUnits,
  *toggleTempUnits(deviceId: string) {
    // Whatever is not "C" turns into "C", an empty answer too. The read comes first, and if it
    // fails nothing is written.
    const unit = (yield* getTempUnits(deviceId)) === "C" ? "F" : "C";
    yield* send(deviceId, [{ body: unit, code: TESTO_ACTIONS.WRITE_TEMP_UNITS }]);
    return `Success. Units are now in ${unit}`;
  },
} satisfies DeviceType["saga"];

/**
 * The ping has no code, so the BLE send finds no characteristic for it and a successful connection
 * is enough.
 */
export const testo: DeviceType = {
  resolver: ({ name }) => NUMBER.exec(name ?? "")?.[1],
  saga: operations,
  ping: { body: "" },
  ble: {
    advertisementUuids: [DEVICE_INFORMATION_UUID, "fff0"],
    characteristics: {
      [TESTO_ACTIONS.FIRMWARE]: defineCharacteristic(DEVICE_INFORMATION_UUID, "2a26"),
      [TESTO_ACTIONS.MANUFACTURER]: defineCharacteristic(DEVICE_INFORMATION_UUID, "2a29"),
      [TESTO_ACTIONS.SERIAL]: defineCharacteristic(DEVICE_INFORMATION_UUID, "2a25"),
      [TESTO_ACTIONS.READ_TEMP_UNITS]: defineCharacteristic(READINGS_SERVICE_UUID, UNITS_UUID),
      [TESTO_ACTIONS.WRITE_TEMP_UNITS]: defineCharacteristic(READINGS_SERVICE_UUID, undefined, UNITS_UUID),
      [TESTO_ACTIONS.TEMPERATURE]: subscription("4593"),
      [TESTO_ACTIONS.TPM]: subscription("4592"),
    },
  },
  bluetooth: { protocol: "??", messageBody: ({ body }) => body },
};
