/*
 * Refreshes what is known of a printer that is already answering, at most once per
 * FW_CHECK_SECONDS after a successful round. The signal strength is only logged, while the
 * firmware version goes into the device record and the database row. The time of the round is
 * stored on the printer itself, and only if the firmware check did not throw, so a failed one is
 * tried again at the next call.
 */
import { call, put, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { getErrorMessage } from "../../core/text/errorMessage";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { describeFailure } from "../../peripherals/deviceManager/effects";
import type { DeviceLog } from "../../peripherals/deviceManager/messages";
import { INTERFACE_TYPES, type InterfaceKey } from "../../peripherals/interfaceTypes";
import { FW_CHECK_SECONDS } from "../../peripherals/printers/constants";
import { updatePrinter } from "../../peripherals/state/printers";
import { isValidFirmware } from "../../peripherals/zebra/hostIdent";
import { getSignalStrength } from "../../peripherals/zebra/operations";
import { clock } from "../../platform/clock";
import { writeChanges } from "../printers/changePrinters";
import { getZebraHostIdent } from "./readFirmware";

function* checkSignal(id: string, serial: string, log: DeviceLog): SagaGenerator<void> {
  // The error comes back as a value and is only logged, so the firmware check still follows.
  const { err, res: signalStrength } = yield* getSignalStrength(id);
  if (err) log("periodicPrinterCheck signalStrength error", { "%error": describeFailure(err), serial });
  else log("periodicPrinterCheck signalStrength", { signalStrength, serial });
}

function* checkFirmware(
  { id, databaseId, firmware: known, ...printer }: PrinterDevice,
  iface: InterfaceKey,
  log: DeviceLog,
): SagaGenerator<void> {
  const serial = printer.serial ?? "";
  // Throws if the printer doesn't answer. The error passes through to periodicPrinterCheck, which
  // then leaves fwCheckTime as it was.
  const { firmware } = (yield* getZebraHostIdent({ id }, [iface], log)) ?? {};
  if (!firmware || !isValidFirmware(firmware)) return;
  log("periodicPrinterCheck firmware check", { firmware, serial });
  if (firmware !== known) {
    // A first reading has no former version, so it is stored without being logged as a change.
    if (known) log("periodicPrinterCheck firmware change", { oldFirmware: known, firmware, serial });
    yield* put(updatePrinter(id, { firmware }));
  }
  if (!databaseId) return;
  // Runs even if the record already had this version, since the row may still hold another.
  // writeChanges gives false when the row is equal, and then nothing is logged.
  const { err, res: isWritten } = yield* effectResult(() => call(writeChanges, databaseId, { firmware }));
  if (err) log("periodicPrinterCheck mutation error", { "%error": getErrorMessage(err) });
  else if (isWritten) log("periodicPrinterCheck mutation success", { firmware, serial });
}

/** Now and then asks a printer that has just answered for more: its signal strength and its firmware. */
export function* periodicPrinterCheck(
  printer: PrinterDevice,
  iface: InterfaceKey,
  log: DeviceLog,
): SagaGenerator<void> {
  // In seconds, like FW_CHECK_SECONDS. It is taken before the questions are sent, so the interval
  // counts from the start of a round.
  const now = clock.now() / 1000;
  const { id, serial, fwCheckTime } = printer;
  if (fwCheckTime && now <= fwCheckTime + FW_CHECK_SECONDS) return;
  if (iface === INTERFACE_TYPES.WIFI) yield* checkSignal(id, serial ?? "", log);
  const { err } = yield* effectResult(() => checkFirmware(printer, iface, log));
  if (err) log("periodicPrinterCheck firmware check failed", { "%error": getErrorMessage(err) });
  else yield* put(updatePrinter(id, { fwCheckTime: now }));
}
