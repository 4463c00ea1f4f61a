/*
 * Answers the sync requests of devices: it takes in their changes, gives them those made since a
 * time, and hands out a first download page by page. Each handler is wrapped so that the device is
 * identified before any work starts, and its location decides which database is used. The pages of
 * one download depend on each other only through the time that the client sends back, as nothing
 * about a download is kept here between requests.
 */
import { DEVICE_DELETED, HTTP_PARTIAL_SUCCESS, HTTP_SUCCESS } from "../../app/core/constants";
import type {
  InitialSyncAnswer,
  InitialSyncSummary,
  SyncDownAnswer,
  SyncUpAnswer,
  TableRows,
} from "../../app/http/syncHttpClient";
import { DeviceRemoved, requireDevice } from "../connection/access";
import { randomId } from "../connection/secrets";
import type { ConnectedDevice } from "../data/registry";
import { type SyncedTable, tablesToSend } from "../data/tables";
import {
  type Answer,
  type Call,
  type Handler,
  Refusal,
  requireNumber,
  requireTexts,
  type Routes,
} from "../http/call";
import type { Services } from "../services";
import { changesSince, countRows, readPage, type Snapshot } from "./download";
import { readRows, storeRows } from "./syncUp";

const ONE_DAY = 24 * 3600;
const LARGEST_PAGE = 50_000;

export function syncRoutes(services: Services): Routes {
  /** Answers a device that was removed with the code that tells it so. */
  const forDevice =
    (work: (call: Call, device: ConnectedDevice) => Answer): Handler =>
    (call) => {
      // The simulated removal is thrown inside the `try`, so it takes the same way out as a real
      // one. Other errors pass through unchanged.
      try {
        const device = requireDevice(services, call.body);
        if (services.faults.take("deviceDeleted", call.path)) throw new DeviceRemoved("Removed on request");
        return work(call, device);
      } catch (error) {
        if (error instanceof DeviceRemoved) return { body: { error: true, statusCode: DEVICE_DELETED } };
        throw error;
      }
    };

  // Doubles rows only in the answer, after they were read: `[a, b]` becomes `[a, a, b, b]`. A page
  // may thus hold twice its size, while `hasMore` still fits the rows that were read.
  const repeated = (call: Call, data: readonly TableRows[]): readonly TableRows[] =>
    services.faults.take("repeatRows", call.path)
      ? data.map((update) => ({ ...update, rows: update.rows.flatMap((row) => [row, row]) }))
      : data;

  const syncUp = forDevice(({ body, path }, device) => {
    const updates = readRows(body.changedRecords, ["insertedRecords", "updatedRecords"]);
    const fault = services.faults.take("refuseRows", path);
    const database = services.database(device.locationId);
    // A fault that names no table refuses rows of every table. Without a fault, `refuses` isn't a
    // function.
    const { refused, changed } = storeRows(database, updates, {
      deviceId: device.id,
      lastSync: requireNumber(body, "lastSync"),
      refuses: fault && ((table) => fault.table === undefined || fault.table === table),
    });
    services.pushRows(device.locationId, changed, device.id);
    // One refused row is enough for the partial status, and so is a refusal of all of them.
    const statusCode = refused.length === 0 ? HTTP_SUCCESS : HTTP_PARTIAL_SUCCESS;
    const answer: SyncUpAnswer = {
      statusCode,
      syncedTime: database.clock.latest,
      ...(refused.length > 0 && { data: refused, logId: randomId() }),
    };
    return { status: statusCode, body: answer };
  });

  const syncDown = forDevice((call, device) => {
    const database = services.database(device.locationId);
    const tables = requireTables(call);
    const lastSync = requireNumber(call.body, "lastSync");
    // Properties are evaluated in order, so the clock is read before the changes are. A time read
    // afterwards could lie past a change that these rows lack.
    const body: SyncDownAnswer = {
      proposedServerTimeStamp: database.clock.read(),
      data: repeated(call, changesSince(database, { tables, device, time: lastSync })),
      statusCode: HTTP_SUCCESS,
    };
    return { body };
  });

  /**
   * What a download's pages show. The first request carries no time yet; the time that it gets belongs to all pages.
   */
  function readSnapshot({ body }: Call, device: ConnectedDevice, tables: readonly SyncedTable[]): Snapshot {
    // Zero counts as no time, hence `||` and not `??`.
    const time = requireNumber(body, "timestamp") || services.database(device.locationId).clock.read();
    // Counted back from the shared time, so the limit doesn't move between pages: 30 days give
    // `time - 2592000`. Zero days are a limit too, but null or a missing value sets none.
    const finishedAfter =
      body.daysToSyncBack == null ? undefined : time - requireNumber(body, "daysToSyncBack") * ONE_DAY;
    return { tables, device, time, finishedAfter };
  }

  const summary = forDevice((call, device) => {
    const counts = countRows(
      services.database(device.locationId),
      readSnapshot(call, device, requireTables(call)),
    );
    const body: InitialSyncSummary = {
      tables: Object.fromEntries([...counts].map(([{ name }, count]) => [name, count])),
      statusCode: HTTP_SUCCESS,
    };
    return { body };
  });

  const page = forDevice((call, device) => {
    const number = requireNumber(call.body, "pageNumber");
    const size = requireNumber(call.body, "pageSize");
    // Fractions and NaN are refused as well, before anything is read.
    if (!Number.isInteger(number) || number < 1) throw new Refusal(400, "Pages count from 1");
    if (!Number.isInteger(size) || size < 1 || size > LARGEST_PAGE)
      throw new Refusal(400, `A page holds 1 to ${LARGEST_PAGE} rows`);
    const snapshot = readSnapshot(call, device, requireTables(call));
    const { data, hasMore } = readPage(services.database(device.locationId), snapshot, { number, size });
    const body: InitialSyncAnswer = {
      data: repeated(call, data),
      hasMore,
      proposedServerTimeStamp: snapshot.time,
      statusCode: HTTP_SUCCESS,
    };
    return { body };
  });

  const confirm = forDevice(() => ({ body: { statusCode: HTTP_SUCCESS } }));

  return {
    "POST /api/syncUp": syncUp,
    "POST /api/syncDown": syncDown,
    "POST /api/initialSyncDownSummary": summary,
    "POST /api/syncDownInitial": page,
    "POST /api/syncConfirm": confirm,
  };
}

/**
 * A single unknown name refuses the whole request, so no handler works with part of the tables
 * asked for.
 */
function requireTables({ body }: Call): readonly SyncedTable[] {
  const tables = tablesToSend(requireTexts(body, "tables"));
  if ("unknown" in tables) throw new Refusal(400, `There is no table "${tables.unknown}"`);
  return tables;
}
