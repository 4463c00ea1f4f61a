/*
 * Lists a location's printers and hands label prints from one device to another. A print request
 * works out the sizes of its labels, picks a device whose printers cover them all and stores a
 * pending command for it. The function it returns then reads that row again and again until its
 * status is final or the time is up. One SQL expression ties a printer to its device, both for
 * that choice and for the device field.
 */
import { pause } from "../../app/core/async/pause";
import { toGlobalId } from "../../app/core/globalId";
import { newId } from "../../app/core/uuid";
import { CommandStatus, MobileAppCommand } from "../../app/database/entities";
import { parseGlobalId } from "../../app/graphql/execution/ids";
import { anyOf, raw, sql } from "../../app/graphql/execution/sql";
import { matchesPrintersFilter } from "../../app/graphql/fields/printers";
import type { PrintLabelsInput } from "../../app/graphql/schema/inputs";
import { addRow, findRow } from "./changes";
import type { Answers, LocatedRow, Mutate, ServerContext } from "./context";
import { rowNamedBy } from "./rows";

/** Milliseconds for a device to print before the sender is told that nobody knows yet. */
const LONGEST_WAIT = 25_000;
/**
 * Milliseconds between two looks at the command, so a print that nobody finishes costs at most
 * about 125 reads.
 */
const BETWEEN_LOOKS = 200;

/** The device that a printer was set up for, or else the last one that told of it. */
const DEVICE_OF_PRINTER = sql`coalesce(
  (SELECT deviceId FROM DeviceHasPrinter WHERE printerId = Printer.id AND active = 1 LIMIT 1),
  (SELECT deviceId FROM ReceivedRow WHERE tableName = 'Printer' AND itemId = Printer.id
    ORDER BY startedFrom DESC LIMIT 1))`;

/**
 * Another device than the one that asks, which has a printer for each of the sizes. Printers that people have chosen
 * come first.
 */
function findDevice(context: ServerContext, sizes: readonly string[]): string | undefined {
  // The sizes must hold no duplicates, since their number is compared with a distinct count: for 2
  // sizes a device needs printers of both, and two printers of one size count once. Without sizes
  // no row matches, so no device is found.
  const [found] = context.query(sql`
    SELECT deviceId FROM (
      SELECT labelSize, isDefault, ${DEVICE_OF_PRINTER} AS deviceId FROM Printer
      WHERE active = 1 AND labelSize IN ${anyOf(sizes)})
    WHERE deviceId IS NOT NULL AND deviceId IS NOT ${context.deviceId}
    GROUP BY deviceId HAVING count(DISTINCT labelSize) = ${sizes.length}
    ORDER BY sum(isDefault) DESC`);
  return found && String(found.deviceId);
}

const isOver = ({ status }: LocatedRow): boolean =>
  status === CommandStatus.Success || status === CommandStatus.Error;

const printLabels: Mutate<PrintLabelsInput> = ({ printLabels: labels }, context) => {
  const labelIds = labels.map(({ labelId }) => parseGlobalId(labelId));
  // The size is built as text to compare with labelSize: whole numbers 2 and 3 give "2x3", while a
  // width of 2 without a height gives "2".
  const sizes = context.query(sql`
    SELECT DISTINCT CASE WHEN height IS NULL THEN CAST(width AS TEXT) ELSE width || 'x' || height END AS size
    FROM DateCode JOIN DateCodeTemplate ON parentId = parentTemplateId AND DateCodeTemplate.active = 1
    WHERE DateCode.id IN ${anyOf(labelIds)}`);
  const targetDeviceId = findDevice(
    context,
    sizes.map(({ size }) => String(size)),
  );
  if (!targetDeviceId)
    return [{ succeeded: false, errorMessage: "No device has a printer for these labels" }];

  const { locationId } = context;
  // The row stores seconds, while the clock of the services counts milliseconds.
  const command = addRow(context, MobileAppCommand, {
    id: newId(),
    type: "LabelPrintRequest",
    status: CommandStatus.Pending,
    targetDeviceId,
    locationId,
    createTime: Math.floor(context.services.now() / 1000),
    data: JSON.stringify({ labelIds, quantity: labels[0]?.quantity ?? 1 }),
  });
  return () => waitForPrint(context, command);
};

/**
 * Reads the row anew in each round, since the object that was sent does not change when another
 * device updates the command.
 */
async function waitForPrint(context: ServerContext, sent: LocatedRow) {
  const end = context.services.now() + LONGEST_WAIT;
  let command = sent;
  while (!isOver(command) && context.services.now() < end) {
    await pause(BETWEEN_LOOKS);
    command = findRow(context, MobileAppCommand, command);
  }
  const succeeded = command.status === CommandStatus.Success;
  // After a timeout the spread adds nothing, so succeeded is absent. That differs from false,
  // which stands for a command that ended in an error.
  return [{ ...(isOver(command) && { succeeded }), mobileAppCommand: command }];
}

export const printerAnswers: Answers = {
  Query: {
    /** Printers of all devices of the location, since each device prints for the others. */
    printers: (_, { filter }, context) =>
      context.query(
        sql`SELECT * FROM Printer WHERE active = 1 AND ${matchesPrintersFilter(raw("Printer"), filter)}`,
      ),
  },
  Mutation: { printLabels },
  MobileAppCommand: {
    id: ({ id }) => toGlobalId("MobileAppCommand", String(id)),
    targetDevice: rowNamedBy("Device", "targetDeviceId"),
    location: rowNamedBy("Location", "locationId"),
    completionTimestamp: ({ completionTime }) => completionTime,
  },
  Printer: {
    // The deviceId that was found is laid over the printer's own row, so that rowNamedBy can read
    // it like a column.
    device: (printer, _, context) => {
      const [found] = context.query(
        sql`SELECT ${DEVICE_OF_PRINTER} AS deviceId FROM Printer WHERE id = ${printer.id ?? null}`,
        printer,
      );
      return found?.deviceId
        ? rowNamedBy("Device", "deviceId")({ ...printer, ...found }, {} as never, context, {} as never)
        : null;
    },
  },
};
