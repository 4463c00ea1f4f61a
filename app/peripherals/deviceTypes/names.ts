/*
 * Lists the kinds of devices and their makers' names; WEIGHT_SCALE has no maker here.
 */
import { enumOf } from "../../core/records/enumOf";

export const DEVICE_TYPES = enumOf("TESTO", "TRANSACT", "WEIGHT_SCALE", "ZEBRA");
export type DeviceTypeKey = keyof typeof DEVICE_TYPES;

export const DEVICE_TYPE_MANUFACTURERS = { TESTO: "Testo", TRANSACT: "Transact", ZEBRA: "Zebra" } as const;
