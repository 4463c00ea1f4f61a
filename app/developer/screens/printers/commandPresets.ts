/*
 * Holds the commands that the command tool offers as chips. Each is plain text, put together once
 * when the module loads, and goes into the field, where it can be changed before it is sent.
 */
import {
  CANCEL_ALL,
  HOST_IDENT_COMMAND,
  HOST_STATUS_COMMAND,
  PAUSE,
  UNPAUSE,
} from "../../../peripherals/zebra/constants";
import { SGD } from "../../../peripherals/zebra/SGD";
import { ZPLBuilder } from "../../../peripherals/zebra/ZPLBuilder";

/** Values with which the sensors find the gaps between labels again. The printer stores them and restarts. */
const MEDIA_SENSOR_VALUES = `
^XA
^SS117,254,002,2400,152,128,050,050,128
^JUS
^XZ

${SGD.doCommand("device.reset")}
`;

/**
 * The order is that of the chips. The names are their keys, so no two may be the same.
 */
export const PRESETS: readonly { readonly name: string; readonly command: string }[] = [
  { name: "Status", command: HOST_STATUS_COMMAND },
  { name: "Identification", command: HOST_IDENT_COMMAND },
  { name: "Configuration", command: "^XA^HH^XZ" },
  { name: "All settings", command: SGD.getVar("allcv") },
  { name: "Languages", command: SGD.getVar("device.languages") },
  { name: "Pause", command: PAUSE },
  { name: "Unpause", command: UNPAUSE },
  { name: "Cancel all", command: CANCEL_ALL },
  { name: "Calibrate", command: new ZPLBuilder().calibrate().build() },
  { name: "Media sensor values", command: MEDIA_SENSOR_VALUES },
];
