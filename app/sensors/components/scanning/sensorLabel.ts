import type { ReadCode } from "../../../platform/camera/types";
import { SUPPORTED_SENSOR_BARCODES } from "../../constants";
import { isHex, trimPaddedZeros } from "../../devices";

const BLUETOOTH_ID_LENGTH = 32;
const EMERSON_LABEL_LENGTH = 19;

export interface ScannedSensor {
  /** The id as the label has it. */
  readonly hardwareId: string;
  readonly isLora: boolean;
}

const includes = (formats: readonly string[], type: string): boolean => formats.includes(type);

/** LoRaWAN labels hold more than the id. It comes first, but last in a linear code. */
const readLoraCode = ({ data, type }: ReadCode): string => {
  const [separator] = /[\n;,]/.exec(data) ?? [];
  const parts = separator === undefined ? [data] : data.split(separator);
  return parts.at(type === SUPPORTED_SENSOR_BARCODES.LORAWAN[2] ? -1 : 0) ?? "";
};

/** Reads the code on a sensor. Null for codes of other things. */
export const readSensorLabel = (code: ReadCode): ScannedSensor | null => {
  const { data, type } = code;
  const isEmerson = includes(SUPPORTED_SENSOR_BARCODES.EMERSON, type) && data.length === EMERSON_LABEL_LENGTH;
  if (!isEmerson && includes(SUPPORTED_SENSOR_BARCODES.LORAWAN, type))
    return { hardwareId: readLoraCode(code), isLora: true };
  const isBluetooth = isEmerson || includes(SUPPORTED_SENSOR_BARCODES.BLUETOOTH, type);
  return isBluetooth && isHex(data.padStart(BLUETOOTH_ID_LENGTH, "0"))
    ? { hardwareId: data, isLora: false }
    : null;
};

export interface KnownSensor {
  readonly id: string;
  readonly name?: string | null;
  readonly userReadableId?: string | null;
}

/** The sensors of the location, and those that its gateways hear but nobody has added. */
export interface KnownSensors<Sensor extends KnownSensor = KnownSensor> {
  readonly added: readonly Sensor[];
  readonly nearby: readonly Sensor[];
}

/** Whether a sensor is added, or takes the place of another one. */
export type ScanPurpose = "ADD" | "REPLACE";

type Found =
  | { readonly kind: "FREE" | "IN_USE"; readonly sensor: KnownSensor }
  | { readonly kind: "NOT_FOUND"; readonly sensor?: undefined };

/** Makes ids comparable: stored ones are filled up with zeros, and labels may begin with some. */
const shorten = (id: string | null | undefined): string => trimPaddedZeros((id ?? "").trim()).toLowerCase();

/** Finds the sensor with that id, and tells whether it can be taken. */
export const findSensor = (id: string, { added, nearby }: KnownSensors, purpose: ScanPurpose): Found => {
  const searched = shorten(id);
  const hasId = ({ userReadableId }: KnownSensor) => searched !== "" && shorten(userReadableId) === searched;
  const used = added.find(hasId);
  if (used) return { kind: purpose === "REPLACE" ? "FREE" : "IN_USE", sensor: used };
  const heard = nearby.find(hasId);
  return heard ? { kind: "FREE", sensor: heard } : { kind: "NOT_FOUND" };
};
