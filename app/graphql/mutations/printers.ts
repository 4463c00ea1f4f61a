import { GraphQLError } from "graphql";
import type { Connection } from "../../database";
import {
  addPrinter,
  changePrinter,
  makeDefaultPrinter,
  type PrinterRow,
} from "../../peripherals/printers/printerRecords";
import { getMutationResolver, type MutationResolver, requireId } from "./mutation";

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
    const values = { ...input, isShared: input.isShared ? 1 : 0, locationId };
    const printer = await addPrinter(connection, deviceId, values);
    return { printer: { ...printer, printOrder: printer.isDefault } };
  },
);

const setDefaultPrinter = getMutationResolver<{ readonly printerId: string }>(
  async ({ printerId }, { deviceId }, connection) => {
    const printer = await requirePrinter(connection, printerId);
    const affectedPrinters = await makeDefaultPrinter(connection, deviceId, printer);
    return { printer: { id: printer.id, isDefault: 1 }, affectedPrinters };
  },
);

const updatePrinter = getMutationResolver<UpdatePrinterInput>(async (input, { deviceId }, connection) => {
  const stored = await requirePrinter(connection, input.id);
  const given = Object.fromEntries(
    SETTINGS.filter((name) => input[name] !== undefined).map((name) => [name, input[name]]),
  );
  const { printer, successors } = await changePrinter(connection, deviceId, stored, {
    ...given,
    active: Number(input.isActive ?? stored.active),
    isDefault: Number(input.isDefault ?? stored.isDefault),
    isShared: input.isShared ?? undefined,
  });
  return { printer, affectedPrinters: successors };
});

export const printerMutations = {
  createPrinter,
  setDefaultPrinter,
  updatePrinter,
} satisfies Record<string, MutationResolver>;
