import { PRINTER_FIRMWARE_SERVER } from "../../core/equipment";
import { doCommand, getVar, setVar } from "./SGD";
import { ConfigAction } from "./values";
import { ZPLBuilder } from "./ZPLBuilder";

/** The sorts of messages. */
export const ZEBRA_ACTIONS = {
  COMMAND: "ZEBRA_COMMAND",
  MODEL: "ZEBRA_MODEL",
  FIRMWARE: "ZEBRA_FIRMWARE",
} as const;

// Texts for the printer. No two are equal: what may be sent in which state is told by the text itself.

export const HOST_STATUS_COMMAND = "~HS\n";
export const HOST_IDENT_COMMAND = "~HI\n";

const withSettings = (action: ConfigAction): string =>
  new ZPLBuilder()
    .formatStart()
    .manageConfig(action)
    // Without this the settings would be lost when the printer is switched off.
    .manageConfig(ConfigAction.SaveCurrentSettings)
    .formatEnd()
    .build();

export const CALIBRATION_MESSAGE = new ZPLBuilder().calibrate().build();
export const UNPAUSE = new ZPLBuilder().unpause().build();
export const PAUSE = "~PP";
/** Drops all labels that the printer holds. */
export const CANCEL_ALL = "~JA";
/** Resets all settings but those of the network. */
export const FACTORY_RESET = withSettings(ConfigAction.ReloadFactorySettings);
export const RESET_NETWORK_SETTINGS = withSettings(ConfigAction.ReloadFactoryNetworkSettings);

// Three ways to start the printer anew.
export const RESET_COMMAND = "~JR";
export const RESET_DEVICE = doCommand("device.reset");
/** Also forgets the devices that the printer was paired with. */
export const BLE_RESET_COMMAND = doCommand("bluetooth.clear_bonding_cache") + RESET_DEVICE;

export const GET_BLUETOOTH_RECONNECT = getVar("bluetooth.enable_reconnect");
export const GET_IP_ADDRESS = getVar("wlan.ip.addr");
export const GET_NETWORK_NAME = getVar("wlan.essid");
export const IP_ACTIVE_NETWORK = getVar("ip.active_network");
export const GET_SIGNAL_STRENGTH = getVar("wlan.signal_strength");
export const GET_UPTIME = getVar("device.uptime");
export const GET_MIRROR_LAST_ERROR = getVar("ip.mirror.last_error");

export const SET_PORT_ALTERNATE = (port: number | string): string => setVar("ip.port_alternate", port);

/** Has the printer fetch the version by itself. Each has a folder of its own, since a printer takes what it finds there. */
export const getUpdatePrinterFirmwareCommand = (version: string): string =>
  setVar("ip.mirror.server", PRINTER_FIRMWARE_SERVER) +
  setVar("ip.mirror.path", `printers/${version}`) +
  doCommand("ip.mirror.fetch");

// Names of commands that take more than one text. They are never sent.
export const CALIBRATE = "CALIBRATE";
export const TEST_PRINT = "TEST_PRINT";
export const ALIGNMENT_LABEL = "ALIGNMENT_LABEL";
export const SET_PRINT_WIDTH_VAR = "SET_PRINT_WIDTH_VAR";

/** A line break inside a text on a label. */
export const LINE_BREAK = "\\&";

/** Characters of a complete answer to `HOST_STATUS_COMMAND`, with its framing. */
export const HOST_STATUS_LENGTH = 82;
/** The shortest complete answer to `HOST_IDENT_COMMAND`. */
export const HOST_INFO_LENGTH = 36;

/** The raw TCP port of a printer that has no other. */
export const DEFAULT_PORT = 9100;

/**
 * Dots by which a label moves when a printer is turned to print it upside down. Nobody has measured it; any other number
 * would shift every such label.
 */
export const VERTICAL_CORRECT_ON_FLIP = 0;

/** The printer's settings that people see. */
export const DETAIL_KEYS: readonly string[] = [
  "appl.name",
  "device.product_name",
  "device.friendly_name",
  "device.unique_id",
  "device.uptime",
  "device.cutter_installed",
  "head.resolution.in_dpi",
  "ezpl.print_width",
  "ezpl.media_type",
  "ezpl.head_close_action",
  "ezpl.power_up_action",
  "media.printmode",
  "media.speed",
  "print.tone",
  "zpl.label_length",
  "ip.active_network",
  "ip.port_alternate",
  "wlan.ip.addr",
  "wlan.essid",
  "wlan.signal_strength",
  "bluetooth.discoverable",
  "odometer.total_print_length",
];
/** The answer has to fit into one read over USB. */
export const DETAIL_KEYS_BATCH_SIZE = 10;

// Milliseconds.
export const PRINTER_DETAILS_TIMEOUT = 20_000;
export const BLE_RESET_TIMEOUT = 10_000;
export const GET_IP_TIMEOUT = 5000;

export const GET_IP_ATTEMPTS = 3;
