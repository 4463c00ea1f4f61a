import { getState } from "../core/store/bridge";
import type { Commit } from "../graphql/client/intention";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import { selectPrinterDeviceByDeviceId } from "../peripherals/state/printers";
import { changePrinter, createPrinter } from "../printing/printers/printerMutations";

interface Choices {
  /** Without one it goes by its serial number. */
  readonly name?: string;
  readonly labelSize: string;
  readonly isShared: boolean;
}

/**
 * The end of a set-up. The printer is saved with what is known of it by now: on its way here it may have got a network, and
 * an address in it. `chosen` is how it was when it was chosen.
 */
export async function savePrinter(
  commit: Commit,
  printerId: string,
  { name, labelSize, isShared }: Choices,
  chosen?: PrinterDevice,
): Promise<void> {
  const printer = (await getState(selectPrinterDeviceByDeviceId, printerId)) ?? chosen;
  if (!printer) throw new Error(`There is no printer ${printerId}`);
  // A printer that was plugged in on the way has saved itself. Whoever comes back to the last step has saved it before.
  if (printer.configuredPrinter)
    return changePrinter(commit, printerId, { ...(name && { name }), labelSize, mediaProfile: null });
  const { typeIds, interfaces, manufacturer, model, firmware, ipAddress, dpi } = printer;
  const serial = printer.serial || typeIds.ZEBRA || "";
  await createPrinter(commit, printerId, {
    name: name || printer.name || serial,
    serial,
    interfaces,
    manufacturer: manufacturer ?? "Zebra",
    model,
    firmware: firmware ?? "",
    ipAddress: ipAddress ?? "",
    dpi,
    labelSize,
    isShared,
  });
}
