import { call, type SagaGenerator } from "typed-redux-saga";
import { getState } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { commitInBackground } from "../../graphql/client/mutations";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import { getPrinterDPI } from "../../peripherals/zebra/settings";
import { readLabelSizes } from "../printers/labelSizes";
import { createPrinter } from "../printers/printerMutations";

/** The label size of a new printer, if the location's labels have several sizes, or none yet. */
const USUAL_LABEL_SIZE = "2x1";

async function findLabelSize(): Promise<string> {
  const sizes = Object.values(await readLabelSizes()).filter(({ virtual }) => virtual);
  const [only] = sizes;
  return only && sizes.length === 1 ? getLabelSize(only.width, only.height) : USUAL_LABEL_SIZE;
}

/**
 * A printer that people removed keeps its row, which is no longer active. It comes back when they plug it in again, not because
 * a search has found it where it still is.
 */
async function isWanted(serial: string, isJustPluggedIn: boolean): Promise<boolean> {
  const rows = await dbManager.connections.write.getRepository("Printer").find({ where: { serial } });
  return isJustPluggedIn ? rows.every(({ active }) => !active) : rows.length === 0;
}

/**
 * The serial numbers of printers that are being saved. Saving goes on even when the task that began it is restarted.
 */
const beingCreated = new Set<string>();

async function create(id: string, serial: string, dpi: number, isJustPluggedIn: boolean): Promise<void> {
  if (beingCreated.has(serial)) return;
  beingCreated.add(serial);
  try {
    const labelSize = await findLabelSize();
    const isStillWanted = await isWanted(serial, isJustPluggedIn);
    const device = await getState((state) => selectPrinterDeviceByDeviceId(state, id));
    if (!device || device.configuredPrinter || !isStillWanted) return;
    const { manufacturer, model, firmware, ipAddress, interfaces } = device;
    const known = { manufacturer, model, firmware, ipAddress, interfaces };
    await createPrinter(commitInBackground, id, { ...known, name: serial, serial, dpi, labelSize });
  } finally {
    beingCreated.delete(serial);
  }
}

/**
 * Adds a printer by itself, so that people can print as soon as it is plugged in. If its resolution can't be read,
 * people have to add it.
 */
export function* setupPrinter(
  { id, serial }: Pick<PrinterDevice, "id" | "serial">,
  isJustPluggedIn: boolean,
): SagaGenerator<void> {
  if (!serial || !(yield* call(isWanted, serial, isJustPluggedIn))) return;
  const { dpi } = yield* getPrinterDPI(id);
  if (dpi) yield* call(create, id, serial, dpi, isJustPluggedIn);
}
