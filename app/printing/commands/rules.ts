import {
  BLE_RESET_COMMAND,
  CALIBRATE,
  FACTORY_RESET,
  PAUSE,
  RESET_COMMAND,
  RESET_DEVICE,
  RESET_NETWORK_SETTINGS,
  SET_PRINT_WIDTH_VAR,
  UNPAUSE,
} from "../../peripherals/zebra/constants";
import type { PrinterState } from "../../peripherals/zebra/hostStatus";
import type { MessageCode } from "../messages";

// Rules on which commands a printer takes in which state.

/** Commands for any printer that can be reached, whatever its errors. */
const FOR_ANY_THAT_LISTENS: readonly string[] = [
  BLE_RESET_COMMAND,
  FACTORY_RESET,
  PAUSE,
  RESET_DEVICE,
  RESET_COMMAND,
  RESET_NETWORK_SETTINGS,
  SET_PRINT_WIDTH_VAR,
  UNPAUSE,
];

export const canRunCommand = (
  { hasError, canCommunicate, lidOpen }: PrinterState,
  commandType: string,
): boolean => {
  if (FOR_ANY_THAT_LISTENS.includes(commandType)) return canCommunicate;
  return !hasError || (commandType === CALIBRATE && canCommunicate && !lidOpen);
};

/** Why a printer in this state takes no command. */
export const codeFromStatus = (state: PrinterState): MessageCode => {
  if (state.lidOpen) return "PRINTER_LID_OPEN";
  if (state.paperOut) return "PAPER_OUT";
  if (state.partialFormat) return "PARTIAL_FORMAT";
  if (state.paused) return "PRINTER_PAUSED";
  return state.bufferFull ? "PRINTER_BUFFER_FULL" : "GENERAL_STATUS_ERROR";
};
