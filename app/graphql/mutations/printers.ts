import { GraphQLError } from "graphql";
import { type Connection, type RepositoryOf, type RowOf, saveTogether } from "../../database";
import type { Printer } from "../../database/entities";
import {
  getDefaultDarkness,
  getDefaultDpi,
  getDefaultSpeed,
  getDefaultVerticalOffset,
} from "../../peripherals/printers/newPrinter";
import { getMutationResolver, type MutationResolver, requireId } from "./mutation";

type PrinterRow = RowOf<typeof Printer>;

interface CreatePrinterInput extends Partial<
  Pick<PrinterRow, "name" | "manufacturer" | "model" | "firmware" | "ipAddress" | "connectionType" | "dpi">
> {
  readonly serial: string;
  readonly labelSize: string;
  readonly isShared?: boolean | null;
}

/** Settings that the input changes, or leaves as they are. */
const SETTINGS = [
  "name",
  "serial",
  "manufacturer",
  "labelHorizontalOffset",
  "labelOrientation",
  "labelSize",
  "labelVerticalOffset",
  "darkness",
  "speed",
  "dpi",
  "connectionType",
  "firmware",
  "separation",
] as const;

interface UpdatePrinterInput extends Partial<Pick<PrinterRow, (typeof SETTINGS)[number]>> {
  readonly id: string;
  readonly isShared?: boolean | null;
  readonly isActive?: boolean | null;
  readonly isDefault?: boolean | null;
}

async function requirePrinter(connection: Connection, globalId: string): Promise<PrinterRow> {
  const id = requireId("Printer", globalId);
  const printer = await connection.getRepository("Printer").findOne({ where: { id } });
  if (!printer) throw new GraphQLError("There is no such printer");
  return printer;
}

const createPrinter = getMutationResolver<CreatePrinterInput>(
  async (input, { deviceId, locationId }, connection) => {
    const [printers, links] = connection.getRepositories("Printer", "DeviceHasPrinter");
    const { name, serial, model, labelSize, isShared, dpi } = input;
    const isDefault = (await printers.getDefaultPrinterBySize(labelSize, deviceId)) ? 0 : 1;
    const printer = printers.create({
      name: name || serial,
      serial,
      manufacturer: input.manufacturer,
      model,
      firmware: input.firmware,
      ipAddress: input.ipAddress,
      labelVerticalOffset: getDefaultVerticalOffset(labelSize),
      labelSize,
      connectionType: input.connectionType,
      locationId,
      isDefault,
      isShared: isShared ? 1 : 0,
      dpi: getDefaultDpi(model, dpi),
      darkness: getDefaultDarkness(model),
      speed: getDefaultSpeed(model),
    });
    links.create({ deviceId, printerId: printer.id, locationId, printOrder: isDefault });
    await saveTogether([printers, links]);
    return { printer: { ...printer, printOrder: isDefault } };
  },
);

const setDefaultPrinter = getMutationResolver<{ readonly printerId: string }>(
  async ({ printerId }, { deviceId }, connection) => {
    const { id, labelSize } = await requirePrinter(connection, printerId);
    const printers = connection.getRepository("Printer");
    const current = labelSize && (await printers.getDefaultPrinterBySize(labelSize, deviceId));
    const affectedPrinters = current && current.id !== id ? [{ ...current, isDefault: 0 }] : [];
    for (const other of affectedPrinters) printers.update({ id: other.id, isDefault: 0 });
    printers.update({ id, isDefault: 1 });
    await printers.save();
    return { printer: { id, isDefault: 1 }, affectedPrinters };
  },
);

/** The only printer that a device has left of a size, unless that size has another default. */
async function findSuccessor(
  printers: RepositoryOf<"Printer">,
  leaving: PrinterRow,
  deviceId: string,
): Promise<PrinterRow | undefined> {
  const { id, labelSize } = leaving;
  if (!labelSize) return undefined;
  const ofSize = await printers.getPrintersByLabelSize(labelSize, deviceId);
  const left = new Map(ofSize.filter((printer) => printer.id !== id).map((printer) => [printer.id, printer]));
  const [successor, ...others] = left.values();
  if (others.length > 0) return undefined;
  const current = await printers.getDefaultPrinterBySize(labelSize, deviceId);
  return !current || current.id === id || current.id === successor?.id ? successor : undefined;
}

const updatePrinter = getMutationResolver<UpdatePrinterInput>(async (input, { deviceId }, connection) => {
  const stored = await requirePrinter(connection, input.id);
  const [printers, links] = connection.getRepositories("Printer", "DeviceHasPrinter");
  const given = Object.fromEntries(
    SETTINGS.filter((name) => input[name] !== undefined).map((name) => [name, input[name]]),
  );
  const printer: PrinterRow = {
    ...stored,
    ...given,
    active: Number(input.isActive ?? stored.active),
    isDefault: Number(input.isDefault ?? stored.isDefault),
  };
  const isKept = Boolean(printer.active) || (input.isShared ?? Boolean(stored.isShared));
  const successors: (PrinterRow | undefined)[] = [];

  if (printer.active && printer.labelSize !== stored.labelSize) {
    const current =
      printer.labelSize && (await printers.getDefaultPrinterBySize(printer.labelSize, deviceId));
    printer.isDefault = current ? 0 : 1;
    successors.push(await findSuccessor(printers, stored, deviceId));
  }
  if (!isKept) {
    await links.updateWhere({ changes: { active: 0 }, where: { printerId: printer.id, deviceId } });
    if (printer.isDefault) successors.push(await findSuccessor(printers, printer, deviceId));
  }

  const { id, active, isDefault } = printer;
  printers.update({ id, ...given, active, isDefault });
  const affectedPrinters = successors
    .filter((successor) => successor !== undefined)
    .map((successor) => ({ ...successor, isDefault: 1 }));
  for (const successor of affectedPrinters) printers.update({ id: successor.id, isDefault: 1 });
  await saveTogether([printers, links]);
  return { printer, affectedPrinters };
});

export const printerMutations = {
  createPrinter,
  setDefaultPrinter,
  updatePrinter,
} satisfies Record<string, MutationResolver>;
