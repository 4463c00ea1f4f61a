import { call, fork, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { logLabels } from "../../core/logging";
import { addToast } from "../../core/toaster/toasts";
import { t } from "../../core/translator";
import { dbManager } from "../../database";
import { emitNewDirtyRecord } from "../../database/localChanges";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { labelSizeOf, parseLabelSize } from "../../peripherals/printers/labelSize";
import type { PrinterRow } from "../../peripherals/printers/printerRecords";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import type { ipAddressChanged } from "../../peripherals/state/deviceManager";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { sendPrinterCommand } from "../../peripherals/state/printerCommands";
import {
  type addPrinter as addPrinterAction,
  type removePrinter as removePrinterAction,
  selectPrinterDeviceByDeviceId,
  selectPrinterDeviceBySerial,
  setLastStatusCheck,
  synchronizePrinterStatus,
  updatePrinter as updatePrinterAction,
  type updatePrinterPort as updatePrinterPortAction,
} from "../../peripherals/state/printers";
import { SET_PRINT_WIDTH_VAR } from "../../peripherals/zebra/constants";
import { convertSeparationToMediaType } from "../../peripherals/zebra/labelFormat";
import { convertInchesToDots } from "../../peripherals/zebra/measures";
import { updatePort } from "../../peripherals/zebra/operations";
import { getPrinterDPI } from "../../peripherals/zebra/settings";
import { setVar } from "../../peripherals/zebra/SGD";
import { ZPLBuilder } from "../../peripherals/zebra/ZPLBuilder";
import { restarting } from "../status/restarts";
import { loadDataFromPrinter } from "./loadPrinters";
import { forgetChoice } from "./usualPrinter";

// Writes changes of a printer into its record in the device manager, its row in the database, and the printer itself.

type Taken<Creator extends (...args: never) => unknown> = ReturnType<Creator>;

const getPrinters = () => dbManager.connections.write.getRepository("Printer");

/**
 * Writes changes into the printer's row. Equal values are left out, since each change is sent to other devices, and keeps
 * theirs away until then. Gives whether anything was written.
 */
export async function writeChanges(id: string, changes: Partial<PrinterRow>): Promise<boolean> {
  const printers = getPrinters();
  const stored = await printers.findOne({ where: { id } });
  const differing = Object.entries(changes).filter(
    ([name, value]) => stored?.[name as keyof PrinterRow] !== value,
  );
  if (!stored || differing.length === 0) return false;
  printers.update({ id, ...Object.fromEntries(differing) });
  await printers.save();
  emitNewDirtyRecord();
  return true;
}

export function* addPrinter({ payload }: Taken<typeof addPrinterAction>): SagaGenerator<void> {
  const { id, printer } = payload;
  const mustAsk = !printer.dpi && printer.typeIds?.ZEBRA !== undefined;
  // A printer that doesn't answer is added all the same.
  const { res: { dpi } = {} } = mustAsk ? yield* effectResult(() => getPrinterDPI(id)) : {};
  yield* put(
    updateDevice(id, {
      ...printer,
      ...(dpi && { dpi }),
      configuredPrinter: true,
      printerStatus: PrinterStatus.READY,
    }),
  );
  yield* put(setLastStatusCheck());
  const added = yield* select(selectPrinterDeviceByDeviceId, id);
  if (!added) return;
  yield* put(sendPrinterCommand(SET_PRINT_WIDTH_VAR, added));
  yield* fork(loadDataFromPrinter, added);
  const { databaseId, configuration } = added;
  // Somebody has typed where it was found. After a restart it is reached only there.
  if (databaseId && configuration?.port)
    yield* call(writeChanges, databaseId, { port: Number(configuration.port) });
}

/** Sends a command, whatever the printer's state. Printers of other devices can't be reached from here. */
function* tell(printer: PrinterDevice, command: string): SagaGenerator<void> {
  if (printer.interfaces.length > 0)
    yield* put(sendPrinterCommand(command, printer, undefined, { force: true }));
}

function* tellLabelSize(printer: PrinterDevice, dpi?: number | null): SagaGenerator<void> {
  const size = parseLabelSize(printer.labelSize);
  yield* tell(printer, SET_PRINT_WIDTH_VAR);
  if (size?.height === undefined) return;
  yield* tell(printer, setVar("zpl.label_length_always", "y"));
  const length = convertInchesToDots(size.height, dpi || DEFAULT_PRINT_DPI);
  yield* tell(printer, setVar("zpl.label_length", length));
}

/** The changes for the row. Name, size, offsets and orientation are left out, since they were written there first. */
const getRowChanges = (
  { dpi, configuration = {} }: Partial<PrinterDevice>,
  { dpi: oldDpi, configuration: old = {} }: PrinterDevice,
): Partial<PrinterRow> => {
  const { mediaProfile, darkness, speed, separation } = configuration;
  return {
    // Null stands for a plain size, without a stock of its own.
    ...(mediaProfile !== undefined &&
      (mediaProfile || null) !== (old.mediaProfile ?? null) && { labelMediaId: mediaProfile || null }),
    ...(dpi && dpi !== oldDpi && { dpi }),
    ...(darkness && darkness !== old.darkness && { darkness }),
    ...(speed && speed !== old.speed && { speed }),
    ...(separation !== undefined && separation !== (old.separation ?? null) && { separation }),
  };
};

export function* updatePrinter({ payload }: Taken<typeof updatePrinterAction>): SagaGenerator<void> {
  const { id, printer: changes } = payload;
  const old = yield* select(selectPrinterDeviceByDeviceId, id);
  if (!old) return;
  yield* put(updateDevice(id, changes));
  const printer = (yield* select(selectPrinterDeviceByDeviceId, id)) ?? old;
  if (changes.labelSize && changes.labelSize !== old.labelSize) yield* tellLabelSize(printer, old.dpi);
  if (changes.isDefault && !old.isDefault) yield* put(forgetChoice(labelSizeOf(printer) ?? ""));

  const rowChanges = getRowChanges(changes, old);
  if (rowChanges.separation !== undefined) {
    const media = convertSeparationToMediaType(rowChanges.separation);
    yield* tell(printer, new ZPLBuilder().formatStart().media(media).formatEnd().build());
  }
  const { databaseId } = printer;
  if (databaseId && Object.keys(rowChanges).length > 0) yield* call(writeChanges, databaseId, rowChanges);
}

/** Removes everything that was set up for a printer, which makes it a device that was only found. */
const UNCONFIGURED_PRINTER_STATE: Partial<PrinterDevice> = {
  configuredInterfaces: [],
  interfaces: [],
  labelSize: undefined,
  configuration: undefined,
  printerName: undefined,
  isDefault: undefined,
  configuredPrinter: false,
};

export function* removePrinter({ payload: id }: Taken<typeof removePrinterAction>): SagaGenerator<void> {
  const isKnown = (yield* select(selectPrinterDeviceByDeviceId, id)) !== undefined;
  if (isKnown) yield* put(updateDevice(id, UNCONFIGURED_PRINTER_STATE));
}

export function* updatePrinterPort({ payload }: Taken<typeof updatePrinterPortAction>): SagaGenerator<void> {
  const { id, port } = payload;
  const { err } = yield* restarting(id, () => updatePort(id, port));
  if (err) {
    const { printerName } = (yield* select(selectPrinterDeviceByDeviceId, id)) ?? {};
    const content = t("%{printerName} did not take the new port. It keeps the former one.", {
      printerName: printerName || t("The printer"),
    });
    yield* put(addToast({ toastId: "PORT_NOT_CHANGED", content, timeOut: 8000 }));
    return;
  }
  yield* put(updatePrinterAction(id, { configuration: { port }, printerStatus: PrinterStatus.REBOOTING }));
  const { databaseId } = (yield* select(selectPrinterDeviceByDeviceId, id)) ?? {};
  if (databaseId) yield* call(writeChanges, databaseId, { port: Number(port) });
}

/** Stores a printer's new address, so that it is asked there from now on, also after a restart. */
export function* updateIpAddressInDb({ payload }: Taken<typeof ipAddressChanged>): SagaGenerator<void> {
  const { device, ipAddress: newIpAddress } = payload;
  const serial = device.serial ?? device.name;
  if (!serial) return;
  const { err } = yield* effectResult(() =>
    call(() => getPrinters().updatePrinterIpAddress(newIpAddress, serial)),
  );
  if (err) logLabels.error("ip address update failed", err);
  else {
    emitNewDirtyRecord();
    logLabels("ip address changed", { serial, newIpAddress });
  }
  const printer = yield* select(selectPrinterDeviceBySerial(serial));
  if (printer?.configuredPrinter) yield* put(synchronizePrinterStatus(printer.id));
}
