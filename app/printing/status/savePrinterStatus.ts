/*
 * Takes the results of status checks, writes them into the printers' rows and sends those rows
 * over the live connection of the location. Results of a check first pass a comparison with what
 * was last sent, while a single printer's status is read from the state and goes out without that
 * comparison. Both then take the same path: connection, database, sending, and at last a note in
 * the status store, which the next comparison reads.
 */
import { call, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logPrinterStatus } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { dbManager, readNewColumns } from "../../database";
import { Printer } from "../../database/entities";
import { enums } from "../../graphql/types/enums";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import { selectLocationId } from "../../state/auth/deviceAuth";
import { liveConnections, type LiveRecord } from "../../sync/live/connections";
import { PrinterStatusStore } from "./printerStatusStore";

// Stores the printers' status for other devices. They only get it over the live connection, so without one nothing is
// written.

interface Result {
  readonly deviceId: string;
  readonly databaseId?: string;
  readonly printerStatus: PrinterStatus;
}

const stored: Readonly<Partial<Record<PrinterStatus, string>>> = enums.PrinterStatusEnum;

/** The status as it is stored. Other devices don't know all of them; those become "unknown". */
const getDbPrinterStatus = (status: PrinterStatus): string =>
  stored[status] ?? enums.PrinterStatusEnum.UNKNOWN;

/**
 * Compares the stored forms, so a change between two statuses that both become "unknown" is no
 * news. Without a last status, or with one that was sent a day ago or earlier, the result counts
 * as news even if nothing has changed.
 */
const isNews = ({ deviceId, printerStatus }: Result): boolean => {
  const last = PrinterStatusStore.getLastSyncedStatus(deviceId);
  return !last || getDbPrinterStatus(last) !== getDbPrinterStatus(printerStatus);
};

async function writeRows(results: readonly Result[]): Promise<readonly (readonly [Result, LiveRecord])[]> {
  const printers = dbManager.connections.write.getRepository("Printer");
  const lastStatusCheckTime = nowInSeconds();
  const ids = results.flatMap(({ databaseId }) => databaseId ?? []);
  const rows = new Map((await printers.find({ where: { id: { in: ids } } })).map((row) => [row.id, row]));
  const newColumns = await readNewColumns(printers.connection);
  const written: (readonly [Result, LiveRecord])[] = [];
  for (const result of results) {
    const { databaseId: id, printerStatus } = result;
    const row = id && rows.get(id);
    // A result without a database id or a row is left out of what is returned, so it is neither
    // sent nor noted as sent.
    if (!row) continue;
    const changes = { lastKnownStatus: getDbPrinterStatus(printerStatus), lastStatusCheckTime };
    printers.update({ id, ...changes });
    written.push([result, { table: "Printer", row: newColumns.known(Printer, { ...row, ...changes }) }]);
  }
  if (written.length > 0) await printers.save({ skipDirtyEvents: true });
  return written;
}

/** Never fails: the next check tries it again. */
function* tellOthers(results: readonly Result[]): SagaGenerator<void> {
  const line = liveConnections.get((yield* select(selectLocationId)) ?? "");
  if (!line?.checkIsConnected() || results.length === 0) return;
  const { err, res: written = [] } = yield* effectResult(() => call(writeRows, results));
  if (err) logPrinterStatus.error("SAVE_PRINTER_STATUS_RESULTS_FAILED", err);
  if (written.length === 0) return;
  line.trySyncUp(written.map(([, record]) => record));
  // Noted only now, and only for rows that were written: after a failure or without a connection a
  // changed status stays news, and the next check brings it here again.
  for (const [{ deviceId, printerStatus }] of written)
    PrinterStatusStore.setLastSyncedStatus(deviceId, printerStatus);
}

/** Stores only a status that has changed. */
export const savePrinterStatusResults = (results: readonly Result[]): SagaGenerator<void> =>
  tellOthers(results.filter(isNews));

export function* savePrinterStatus(deviceId: string): SagaGenerator<void> {
  const { databaseId, printerStatus } = (yield* select(selectPrinterDeviceByDeviceId, deviceId)) ?? {};
  if (printerStatus) yield* tellOthers([{ deviceId, databaseId, printerStatus }]);
}
