import { GraphQLError } from "graphql";
import type { Connection } from "../../database";
import {
  addPrinter,
  changePrinter,
  makeDefaultPrinter,
  type PrinterRow,
} from "../../peripherals/printers/printerRecords";
import type { CreatePrinterInput, SetDefaultPrinterInput, UpdatePrinterInput } from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId } from "./mutation";

/** Settings that stay as they are when the input leaves them out. */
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

async function requirePrinter(connection: Connection, globalId: string): Promise<PrinterRow> {
  const id = requireId("Printer", globalId);
  const printer = await connection.getRepository("Printer").findOne({ where: { id } });
  if (!printer) throw new GraphQLError("There is no such printer");
  return printer;
}

const createPrinter = getMutationResolver<CreatePrinterInput>(
  async (input, { deviceId, locationId }, connection) => {
    const { name, serial, manufacturer, model, firmware, ipAddress, connectionType, labelSize, dpi } = input;
    const printer = await addPrinter(connection, deviceId, {
      name,
      serial,
      manufacturer,
      model,
      firmware,
      ipAddress,
      connectionType,
      labelSize,
      dpi,
      isShared: input.isShared ? 1 : 0,
      locationId,
    });
    return { printer: { ...printer, printOrder: printer.isDefault } };
  },
);

const setDefaultPrinter = getMutationResolver<SetDefaultPrinterInput>(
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
} satisfies MutationResolvers;
