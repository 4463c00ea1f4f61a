import { type Connection, type RepositoryOf, type RowOf, saveTogether } from "../../database";
import type { Printer } from "../../database/entities/printers";
import { getDefaultDarkness, getDefaultDpi, getDefaultSpeed, getDefaultVerticalOffset } from "./newPrinter";
import { LabelOrientation } from "./PrinterFields";

// Changes the printers of a device in the location's database. For each label size, one of them is the default.

export type PrinterRow = RowOf<typeof Printer>;

/** Adds a printer. The first one of its label size becomes the default. */
export async function addPrinter(
  connection: Connection,
  deviceId: string,
  values: Partial<PrinterRow> & { readonly serial: string; readonly labelSize: string },
): Promise<PrinterRow> {
  const [printers, links] = connection.getRepositories("Printer", "DeviceHasPrinter");
  const { name, serial, model, labelSize, locationId } = values;
  const isDefault = (await printers.getDefaultPrinterBySize(labelSize, deviceId)) ? 0 : 1;
  const printer = printers.create({
    ...values,
    name: name || serial,
    // A new printer has this orientation. It is stored so that the settings show it.
    labelOrientation: LabelOrientation.Normal,
    labelVerticalOffset: getDefaultVerticalOffset(labelSize),
    isDefault,
    dpi: getDefaultDpi(model, values.dpi),
    darkness: getDefaultDarkness(model),
    speed: getDefaultSpeed(model),
  });
  links.create({ deviceId, printerId: printer.id, locationId, printOrder: isDefault });
  await saveTogether([printers, links]);
  return printer;
}

/** Makes a printer the default of its size. Gives those that were it before. */
export async function makeDefaultPrinter(
  connection: Connection,
  deviceId: string,
  { id, labelSize }: PrinterRow,
): Promise<readonly PrinterRow[]> {
  const printers = connection.getRepository("Printer");
  const defaults = labelSize ? await printers.getDefaultPrintersBySize(labelSize, deviceId) : [];
  const replaced = defaults.filter((other) => other.id !== id).map((other) => ({ ...other, isDefault: 0 }));
  for (const other of replaced) printers.update({ id: other.id, isDefault: 0 });
  printers.update({ id, isDefault: 1 });
  await printers.save();
  return replaced;
}

/** The printer that becomes the default: the only one that a device has left of a size, unless that has another default. */
async function findSuccessor(
  printers: RepositoryOf<"Printer">,
  { id, labelSize }: PrinterRow,
  deviceId: string,
): Promise<PrinterRow | undefined> {
  if (!labelSize) return undefined;
  const ofSize = await printers.getPrintersByLabelSize(labelSize, deviceId);
  const left = new Map(ofSize.filter((printer) => printer.id !== id).map((printer) => [printer.id, printer]));
  const [successor, ...others] = left.values();
  if (others.length > 0) return undefined;
  const current = await printers.getDefaultPrinterBySize(labelSize, deviceId);
  return !current || current.id === id || current.id === successor?.id ? successor : undefined;
}

interface ChangedPrinter {
  readonly printer: PrinterRow;
  /** The printers that became the default in its place. */
  readonly successors: readonly PrinterRow[];
}

/** Changes a printer. If it is neither active nor shared any more, it is removed from the device. */
export async function changePrinter(
  connection: Connection,
  deviceId: string,
  stored: PrinterRow,
  {
    isShared = Boolean(stored.isShared),
    ...changes
  }: Partial<Omit<PrinterRow, "isShared">> & { readonly isShared?: boolean },
): Promise<ChangedPrinter> {
  const [printers, links] = connection.getRepositories("Printer", "DeviceHasPrinter");
  const printer = { ...stored, ...changes };
  const found: (PrinterRow | undefined)[] = [];
  if (printer.active && printer.labelSize !== stored.labelSize) {
    const current =
      printer.labelSize && (await printers.getDefaultPrinterBySize(printer.labelSize, deviceId));
    printer.isDefault = current ? 0 : 1;
    found.push(await findSuccessor(printers, stored, deviceId));
  }
  if (!printer.active && !isShared) {
    await links.updateWhere({ changes: { active: 0 }, where: { printerId: printer.id, deviceId } });
    if (printer.isDefault) found.push(await findSuccessor(printers, printer, deviceId));
  }

  const { id, isDefault } = printer;
  printers.update({ ...changes, id, isDefault });
  const successors = found.flatMap((successor) => (successor ? [{ ...successor, isDefault: 1 }] : []));
  for (const successor of successors) printers.update({ id: successor.id, isDefault: 1 });
  await saveTogether([printers, links]);
  return { printer, successors };
}
