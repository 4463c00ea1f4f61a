import { getState } from "../core/store/bridge";
import type { Commit } from "../graphql/client/intention";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import { selectPrinterDeviceByDeviceId } from "../peripherals/state/printers";
import { changePrinter, createPrinter } from "../printing/printers/printerMutations";

interface Choices {
  /** By default the printer is named by its serial number. */
  readonly name?: string;
  readonly labelSize: string;
  readonly isShared: boolean;
}

/**
 * Saves a printer at the end of its set-up, with what is known of it by now, such as an address that it got meanwhile.
 * `chosen` is the printer as it was when people chose it.
 */
export async function savePrinter(
  commit: Commit,
  printerId: string,
  { name, labelSize, isShared }: Choices,
  chosen?: PrinterDevice,
): Promise<void> {
  const printer = (await getState(selectPrinterDeviceByDeviceId, printerId)) ?? chosen;
  if (!printer) throw new Error(`There is no printer ${printerId}`);
  // The printer is saved already if it was plugged in meanwhile, or if somebody has come back to the last step.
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
