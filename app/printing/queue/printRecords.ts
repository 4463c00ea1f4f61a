import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { getId } from "../../core/globalId";
import { type LogFields, logLabels } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { dbManager } from "../../database";
import { selectPrinterDeviceByDeviceId, updatePrinter } from "../../peripherals/state/printers";
import { clock } from "../../platform/clock";
import { writeChanges } from "../printers/changePrinters";
import { storedPrint } from "../state/printerQueue";
import type { PrintObject } from "./PrintObject";

// Writes finished prints into the location's database.

/** The id of labels from the table of products, which aren't stored. */
export const PRODUCTS_GRID_LABEL = "products-grid-label";

/** When printers have last printed, as long as their rows don't say so: by their ids in the database, in Unix seconds. */
const lastPrints = new Map<string, number>();

/**
 * Writes the times of the last prints, right before they are sent: until then, a printer's row doesn't take over what others
 * change there, such as its label size.
 */
export async function writeLastPrints(): Promise<void> {
  const printers = dbManager.connections.write.getRepository("Printer");
  for (const [id, lastSuccessfulPrint] of lastPrints) printers.update({ id, lastSuccessfulPrint });
  lastPrints.clear();
  await printers.save();
}

async function writePrintedLabels(printObject: PrintObject, now: number): Promise<void> {
  const { location, numberToPrint, sourceDeviceId, printer } = printObject;
  const labels = dbManager.connections.write.getRepository("DateCodeLabel");
  for (const { label, printer: used } of printObject.jobs) {
    if (label.id === PRODUCTS_GRID_LABEL) continue;
    labels.create({
      count: numberToPrint,
      locationId: location.location.id,
      dateCodeId: getId(label.id),
      dateCodeTemplateId: getId(label.template.id),
      startPersonId: getId(location.employeeId),
      expireTime: now,
      endTime: now,
      deviceId: sourceDeviceId,
      printerId: printer.databaseId,
    });
    if (used.databaseId) lastPrints.set(used.databaseId, now);
  }
  await labels.save();
}

export function* handlePrintJobSucceeded(printObject: PrintObject): SagaGenerator<void> {
  if (!printObject.location.location.id) return;
  const now = nowInSeconds();
  for (const { label, printer } of printObject.jobs)
    if (label.id !== PRODUCTS_GRID_LABEL) yield* put(updatePrinter(printer.id, { lastSuccessfulPrint: now }));
  const { err } = yield* effectResult(() => call(writePrintedLabels, printObject, now));
  if (err) logLabels.error("PRINTED_LABELS_NOT_SAVED", err, { jobId: printObject.id });
  else yield* put(storedPrint());
}

/** How long a new printer worked before it failed for the first time. */
export function* logTimeToFailure(deviceId: string, fields: LogFields): SagaGenerator<void> {
  const printer = yield* select(selectPrinterDeviceByDeviceId, deviceId);
  if (!printer?.createTime || printer.lastFailedPrint) return;
  const { createTime: printerCreated, databaseId } = printer;
  const now = clock.now();
  const millisSinceCreated = now - printerCreated * 1000;
  logLabels("FIRST_PRINT_FAILURE", { printerCreated, millisSinceCreated, ...fields });
  yield* put(updatePrinter(deviceId, { lastFailedPrint: now }));
  if (databaseId) yield* call(writeChanges, databaseId, { lastFailedPrint: now });
}
