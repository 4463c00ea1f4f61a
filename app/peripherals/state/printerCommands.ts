import { createAction } from "@reduxjs/toolkit";
import type { PrinterDevice } from "../deviceManager/devices";
import type { SendOptions } from "../deviceManager/send";
import { ALIGNMENT_LABEL } from "../zebra/constants";

export interface CommandOptions {
  /** Sends the command whatever state the printer is in. */
  readonly force?: boolean;
}

/** A command for a printer other than to print labels. */
export interface PrinterCommand {
  readonly printerId: string;
  /** As it was when the command was given. */
  readonly printer: PrinterDevice;
  /** A name from the printers' constants, or text for the printer. */
  readonly commandType: string;
  readonly eventCallback?: SendOptions["eventCallback"];
  readonly options: CommandOptions;
}

export const sendPrinterCommand = createAction(
  "SEND_PRINTER_COMMAND",
  (
    commandType: string,
    printer: PrinterDevice,
    eventCallback?: SendOptions["eventCallback"],
    options: CommandOptions = {},
  ): { payload: PrinterCommand } => ({
    payload: { printerId: printer.id, printer, commandType, eventCallback, options },
  }),
);

export const sendAlignmentLabelJob = (printer: PrinterDevice) => sendPrinterCommand(ALIGNMENT_LABEL, printer);
