import { DEVICE_INFORMATION_UUID } from "../../platform/bluetoothLowEnergy/kinds";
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
export const TESTO_PROBE_NAME_PREFIX = "MF-Handle ";
/** For searches by name. */
export const TESTO_PROBE_NAME_REGEX = `^${TESTO_PROBE_NAME_PREFIX}.*$`;

const NUMBER = new RegExp(`^${TESTO_PROBE_NAME_PREFIX}(\\d+)`);

const readingsServiceUuidFormat = (digits: string): string => `0000${digits}-81B7-4047-8773-00DBA7A16ACD`;
const READINGS_SERVICE_UUID = readingsServiceUuidFormat("4590");
const UNITS_UUID = readingsServiceUuidFormat("4594");

const subscription = (digits: string) =>
  defineCharacteristic(READINGS_SERVICE_UUID, undefined, undefined, readingsServiceUuidFormat(digits));

export const testo: DeviceType = {
  resolver: ({ name }) => NUMBER.exec(name ?? "")?.[1],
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
