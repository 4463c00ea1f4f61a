/*
 * Turns calls that name a printer by its serial number into store actions for the matching device.
 * The lookup runs at each call on the configured printers, so a change in the setup counts from
 * the next command on. The plain commands return nothing, while the asynchronous one hands the
 * saga an event callback and settles its promise from the events that come back.
 */
import type { Action } from "redux";
import type { Outcome } from "../../core/async/effectResult";
import type { State } from "../../core/store/state";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import type { SendEvent, SendOptions } from "../../peripherals/deviceManager/send";
import { selectAdaptedConfiguredPrinters } from "../../peripherals/state/configuredPrinters";
import {
  type CommandOptions,
  sendAlignmentLabelJob,
  sendPrinterCommand,
} from "../../peripherals/state/printerCommands";
import { synchronizePrinterStatus } from "../../peripherals/state/printers";
import { CALIBRATE, CANCEL_ALL, TEST_PRINT } from "../../peripherals/zebra/constants";
import { setVar } from "../../peripherals/zebra/SGD";
import { codeToMessage } from "../messages";

type EventCallback = NonNullable<SendOptions["eventCallback"]>;
type HandlerMaker = (resolve: (event: SendEvent) => void, reject: (error: unknown) => void) => EventCallback;

/**
 * Other events are passed over, so the promise stays open until an event carries an error or
 * sending is complete.
 */
const waitUntilCompleteEventHandler: HandlerMaker =
  (resolve, reject) =>
  ({ event }) => {
    if ("error" in event && event.error) reject(event.error);
    else if (event.name === "sendCompleted") resolve(event);
  };

interface Store {
  readonly getState: () => State;
  readonly dispatch: (action: Action) => unknown;
}

/**
 * Commands that people give to printers. Printers are named by their serial numbers; one that isn't set up is ignored.
 */
export const createPrinterCommands = ({ getState, dispatch }: Store) => {
  // The check for a serial number keeps an empty one from matching a printer that has none.
  const find = (serial: string): PrinterDevice | undefined =>
    selectAdaptedConfiguredPrinters(getState()).find(
      (printer) => Boolean(printer.serial) && printer.serial === serial,
    );
  const withPrinter = (serial: string, toAction: (printer: PrinterDevice) => Action): void => {
    const printer = find(serial);
    if (printer) dispatch(toAction(printer));
  };

  const sendCommand = (
    serial: string,
    commandType: string,
    eventCallback?: EventCallback,
    options?: CommandOptions,
  ): void =>
    withPrinter(serial, (printer) => sendPrinterCommand(commandType, printer, eventCallback, options));

  /** Resolves with the result, also when the command isn't allowed or the printer is missing. */
  const sendCommandAsync = (
    serial: string,
    commandType: string,
    makeHandler: HandlerMaker = waitUntilCompleteEventHandler,
    options?: CommandOptions,
  ): Promise<SendEvent> =>
    new Promise((resolve, reject) => {
      // Checked here because sendCommand drops a command for an unknown printer silently, and the
      // promise would then never settle. A handler passed in by the caller has to call resolve or
      // reject for the same reason.
      if (!find(serial)) reject(new Error(codeToMessage("PRINTER_UNAVAILABLE", serial)));
      else sendCommand(serial, commandType, makeHandler(resolve, reject), options);
    });

  return {
    sendCommand,
    sendCommandAsync,
    testPrint: (serial: string): void => sendCommand(serial, TEST_PRINT),
    calibrate: (serial: string): void => sendCommand(serial, CALIBRATE),
    cancelAll: (serial: string): void => sendCommand(serial, CANCEL_ALL),
    // Has an action of its own and doesn't go through sendCommand, so it takes no callback or
    // options.
    printAlignmentLabel: (serial: string): void => withPrinter(serial, sendAlignmentLabelJob),
    /** Switches the peeler on, which takes labels off their backing. */
    enablePeeler: (serial: string): Promise<Outcome<SendEvent>> =>
      sendCommandAsync(serial, setVar("media.printmode", "P")).then(
        (res) => ({ res }),
        (err: unknown) => ({ err }),
      ),
    // The status is asked for by device id, so the serial number is translated first.
    synchronizePrinterStatus: (serial: string): void =>
      withPrinter(serial, ({ id }) => synchronizePrinterStatus(id)),
  };
};
