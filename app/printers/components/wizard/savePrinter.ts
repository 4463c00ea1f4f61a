import { getState } from "../../../core/store/bridge";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { changePrinter, createPrinter } from "../../../printing/printers/printerMutations";
import type { PrinterSetup } from "./PrinterSetupContext";

/** With what is known of it by now: on its way here it may have got a network, and an address in it. */
export async function savePrinter(
  printerId: string,
  { selectedPrinter, isShared }: PrinterSetup,
  labelSize: string,
): Promise<void> {
  const printer = (await getState(selectPrinterDeviceByDeviceId, printerId)) ?? selectedPrinter;
  if (!printer) throw new Error(`There is no printer ${printerId}`);
  // Whoever comes back to this step has saved it before. A printer that was plugged in saves itself.
  if (printer.configuredPrinter) return changePrinter(printerId, { labelSize, mediaProfile: null });
  const { name, serial, typeIds, interfaces, manufacturer, model, firmware, ipAddress, dpi } = printer;
  await createPrinter(printerId, {
    name: name || serial || typeIds.ZEBRA || "",
    serial: serial || typeIds.ZEBRA || "",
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
