import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import type { DeviceDescription } from "../deviceManager/devices";
import { DEVICE_TYPE_MANUFACTURERS } from "../deviceTypes/names";
import { hex2Str, hexToArray } from "../hexText";
import { type InterfaceType, InterfaceTypes } from "../interfaceTypes";
import { findSerial } from "./serials";

// What a printer answers to a search in the network: one packet, in which some things stand at a fixed place.

const INTERFACE_AT = 326;
const ADDRESS_AT = 332;
const ADDRESS_LENGTH = 4;

const INTERFACES: Readonly<Record<number, InterfaceType>> = {
  164: InterfaceTypes.Wifi,
  147: InterfaceTypes.Wifi,
  77: InterfaceTypes.Ethernet,
};

const extractData = (text: string, pattern: RegExp): string | undefined => pattern.exec(text)?.[0];

/** What the packet doesn't tell stays as it is known, or is what it is for most printers. */
export const parsePrinterDump = (
  hex: string,
  known: Pick<DeviceDescription, "model" | "dpi"> = {},
): DeviceDescription => {
  const bytes = hexToArray(hex);
  const text = hex2Str(hex);
  const address = bytes.slice(ADDRESS_AT, ADDRESS_AT + ADDRESS_LENGTH);
  const serial = findSerial(text);
  return {
    manufacturer: DEVICE_TYPE_MANUFACTURERS.ZEBRA,
    model: extractData(text, /(ZD|ZT)[0-9]{3}/) ?? (known.model || "Zebra"),
    firmware: extractData(text, /V([0-9]{2}\.){2}[0-9]{2}[A-Z]/),
    dpi: Number(extractData(text, /[0-9]+(?=dpi)/)) || known.dpi || DEFAULT_PRINT_DPI,
    connectivity: INTERFACES[bytes[INTERFACE_AT] ?? 0],
    ipAddress: address.length === ADDRESS_LENGTH ? address.join(".") : undefined,
    serial,
    name: serial,
  };
};
