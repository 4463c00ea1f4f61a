/*
 * Describes Zebra printers to the device manager: how they are recognised, searched for, pinged
 * and talked to over USB, Wi-Fi, BLE and classic Bluetooth. The resolver turns a serial or name
 * into the id. Each interface has its own section, with parsers for what printers tell of
 * themselves over USB and Wi-Fi, and characteristics by message code for BLE. The operations and
 * parsers come from the zebra folder, so this is mainly the place where they are joined.
 */
import { DEVICE_INFORMATION_UUID, PRINTER_COMMANDS_UUID } from "../../platform/bluetoothLowEnergy/kinds";
import { device } from "../../platform/device";
import type { DeviceMessage } from "../deviceManager/messages";
import { DEFAULT_PORT, ZEBRA_ACTIONS } from "../zebra/constants";
import { parsePrinterDump } from "../zebra/discoveryReply";
import { greeting } from "../zebra/greeting";
import { isValidHostInfo, parsePrinterInfo } from "../zebra/hostIdent";
import { zebraOperations } from "../zebra/operations";
import { isZebraSerial, withoutWord } from "../zebra/serials";
import { defineCharacteristic, type DeviceType, type DiscoveryPacket } from "./DeviceType";

/**
 * Commands are written to one characteristic and their answers arrive through the other, so the
 * COMMAND entry below needs both.
 */
const COMMAND_READ_UUID = "38eb4a81-c570-11e3-9507-0002a5d5c51b";
const COMMAND_WRITE_UUID = "38eb4a82-c570-11e3-9507-0002a5d5c51b";
const MODEL_CHARACTERISTIC_UUID = "2a24";
const FIRMWARE_CHARACTERISTIC_UUID = "2a26";

/**
 * Both searches send the same bytes to the same port and differ in address and socket options. The
 * multicast one passes none, which gives an empty list.
 */
const packet = (address: string, ...options: DiscoveryPacket["options"]): DiscoveryPacket => ({
  port: 4201,
  address,
  data: Uint8Array.of(0x2e, 0x2c, 0x3a, 1, 0, 0, 0, 1, 0xa4, 0xed, 0, 0, 0),
  options,
});

/**
 * An answer has to pass `isValidHostInfo`. As `waitForRead` is set, classic Bluetooth sends this
 * body as it is and does not add a second ~HI.
 */
const ping: DeviceMessage = {
  body: "~HI\n",
  waitForRead: true,
  checkValidRead: isValidHostInfo,
  printerStatus: true,
};

export const zebra: DeviceType = {
  // The serial is tried before the name, and empty texts are skipped. On iPhones `Boolean` accepts
  // whatever text is left, so a name is used there only if the serial is empty or absent.
  resolver({ name, serial }) {
    // iPhones tell too little of a device to look for prefixes.
    const isKnown = device.info.platform === "ios" ? Boolean : isZebraSerial;
    // People name printers, also by their number and a word. Else the printer that a search finds would be another one.
    const id = [serial, name].find((text) => text && isKnown(text));
    return id ? withoutWord(id) : undefined;
  },
  saga: zebraOperations,
  ping,
  usb: { parseData: parsePrinterInfo },
  wifi: {
    UDP_BROADCAST_PACKET: packet("255.255.255.255", "BROADCAST", "REUSEADDR"),
    UDP_MULTICAST_PACKET: packet("224.0.1.55"),
    parseData: parsePrinterDump,
    port: DEFAULT_PORT,
    greeting,
  },
  ble: {
    advertisementUuids: ["fe79"],
    characteristics: {
      [ZEBRA_ACTIONS.COMMAND]: defineCharacteristic(
        PRINTER_COMMANDS_UUID,
        undefined,
        COMMAND_WRITE_UUID,
        COMMAND_READ_UUID,
      ),
      [ZEBRA_ACTIONS.MODEL]: defineCharacteristic(DEVICE_INFORMATION_UUID, MODEL_CHARACTERISTIC_UUID),
      [ZEBRA_ACTIONS.FIRMWARE]: defineCharacteristic(DEVICE_INFORMATION_UUID, FIRMWARE_CHARACTERISTIC_UUID),
    },
  },
  bluetooth: {
    protocol: "com.zebra.rawport",
    // Every exchange has to end with an answer.
    messageBody: ({ body, waitForRead }) => (waitForRead ? body : `${body}\n~HI\n`),
  },
};
