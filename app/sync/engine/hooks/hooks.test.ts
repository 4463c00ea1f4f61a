/*
 * Sends rows through commitRemoteTableUpdates, as if they came from the server, and checks what
 * the hooks for files, printers and commands make of them in the database, the store and the
 * dispatched actions. A location is started and downloaded before each test and stopped after it.
 * The download has to come first, because the file hook queues nothing while the last sync time is
 * 0.
 */
import { take } from "typed-redux-saga";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AppCommandRouter } from "../../../core/application/AppCommandRouter";
import { nowInSeconds } from "../../../core/time";
import { CommandStatus } from "../../../database/entities";
import { getFullPath } from "../../../database/paths";
import { files } from "../../../platform/files";
import { startLocation, type RunningLocation } from "../../../testing/runningLocation.node";
import { commitRemoteTableUpdates } from "../commit";

const TIME = 2_000_000_000;

// The id alone decides what is found: "unknown" has no device, and only ids that begin with "set
// up" have a configured printer. So "found" is expected to be added and "set up" to be updated.
vi.mock("../../../peripherals/state/printers", async (original) => ({
  ...(await original<object>()),
  selectPrinterDeviceByDatabaseId: (id: string) => () =>
    id === "unknown" ? undefined : { id: `device of ${id}`, configuredPrinter: id.startsWith("set up") },
}));

let location: RunningLocation;
beforeEach(async () => {
  location = await startLocation();
  await location.download();
});
afterEach(async () => {
  await location.stop();
});

type Row = Readonly<Record<string, string | number | null>>;
/**
 * The column names come from the first row and the values go by position, so all rows of one call
 * must have the same keys in the same order.
 */
const receive = (table: string, ...rows: readonly Row[]) => {
  const keys = Object.keys(rows[0] ?? {});
  return commitRemoteTableUpdates(
    location.write,
    { table, keys, rows: rows.map((row) => Object.values(row)) },
    TIME,
  );
};

test("a file that was replaced on the server loses its old copy and is fetched anew, one made here stays", async () => {
  const rows = location.write.getRepository("File");
  const local = (id: string) => getFullPath(`${id}.pdf`, location.locationId);
  for (const id of ["known", "same", "mine"]) {
    const isMine = id === "mine";
    rows.upsert({
      id,
      local: `${id}.pdf`,
      downloaded: 5,
      uploaded: isMine ? 0 : 1,
      s3File: isMine ? null : "old",
    });
    await files.write(local(id), "old");
  }
  await rows.save();
  const fileExtension = "pdf";
  await receive(
    "File",
    { id: "known", s3File: "new", fileExtension },
    { id: "same", s3File: "old", fileExtension },
    { id: "mine", s3File: "theirs", fileExtension },
    { id: "unknown", s3File: "first", fileExtension },
    { id: "empty", s3File: null, fileExtension },
  );
  // "mine" is queued too, since its stored s3File of null differs from "theirs"; being not
  // uploaded only protects its local copy. "same" has not changed and "empty" has nothing to
  // fetch. Fonts in the queue are left out of the comparison.
  expect(
    location.state.fileDownload
      .values()
      .map(({ id }) => id)
      .filter((id) => !id.endsWith(".ttf")),
  ).toEqual(["known", "mine", "unknown"]);
  expect(await rows.findOne({ where: { id: "known" } })).toMatchObject({
    s3File: "new",
    local: null,
    downloaded: 0,
  });
  expect(await rows.findOne({ where: { id: "same" } })).toMatchObject({ local: "same.pdf", downloaded: 5 });
  expect([await files.exists(local("known")), await files.exists(local("mine"))]).toEqual([false, true]);
  // The local copy is cleared with skipDirtyEvents, so forgetting a file gives the device nothing
  // to upload.
  expect(await location.write.runQuery("SELECT * FROM DirtyEvent WHERE tableName = 'File'")).toEqual([]);
});

test("printers that the location shares follow what others set, as far as this device knows them", async () => {
  const actions: unknown[] = [];
  // Has to listen before the rows arrive, because take misses actions that were dispatched
  // earlier.
  location.start(function* () {
    for (;;) actions.push(yield* take(["ADD_PRINTER", "UPDATE_PRINTER", "REMOVE_PRINTER"]));
  });
  const settings = { labelSize: "2x1", darkness: 7, separation: "MARK", port: 7100 };
  const shared = { ...settings, name: "Prep", isDefault: 1, isShared: 1, active: 1 };
  await receive(
    "Printer",
    { id: "set up", ...shared },
    { id: "found", ...shared },
    { id: "set up, gone", ...shared, active: 0 },
    { id: "unknown", ...shared },
    { id: "found, private", ...shared, isShared: 0 },
  );
  const printer = {
    printerName: "Prep",
    labelSize: "2x1",
    isDefault: true,
    configuration: expect.objectContaining({ ...settings, isShared: true }),
  };
  // "unknown" has no device here and "found, private" isn't shared, so neither leads to an action.
  expect(actions).toEqual([
    { type: "ADD_PRINTER", payload: { id: "device of found", printer } },
    { type: "UPDATE_PRINTER", payload: { id: "device of set up", printer } },
    { type: "REMOVE_PRINTER", payload: "device of set up, gone" },
  ]);
});

test("labels that others send are printed once, though the request comes twice", async () => {
  const [label] = await location.write.runQuery("SELECT id FROM DateCode LIMIT 1");
  const labelId = String(label?.id);
  const printed: unknown[] = [];
  // Takes the place of the real printing and notes each request. The error for a quantity of
  // "wrong" reaches the catch in print, which turns it into an error code.
  AppCommandRouter.registerNamespace("labels", async ({ data }) => {
    printed.push(data);
    if (data?.quantity === "wrong") throw new Error("no");
  });
  const { locationId, connection } = location;
  const request = {
    type: "LabelPrintRequest",
    status: CommandStatus.Pending,
    locationId,
    createTime: nowInSeconds(),
    targetDeviceId: null,
  };
  // The hook doesn't wait for its commands, so the row is read again until it is neither pending
  // nor running. receivedTime equals TIME because the hook copies it from syncedTime.
  const outcome = async (id: string, changes: Row) => {
    await receive("MobileAppCommand", { id, ...request, ...changes });
    const commands = location.write.getRepository("MobileAppCommand");
    const isSettled = async () => {
      const row = await commands.findOne({ where: { id } });
      expect(row?.receivedTime).toBe(TIME);
      expect(row?.status).not.toBe(CommandStatus.Pending);
      expect(row?.status).not.toBe(CommandStatus.Running);
      return [row?.status, row?.errorCode];
    };
    return vi.waitFor(isSettled);
  };
  const data = JSON.stringify({ labelId, quantity: 2 });
  const good = { data, targetDeviceId: connection.credentials.deviceId };
  expect(await outcome("good", good)).toEqual([CommandStatus.Success, null]);
  // The second copy says pending again, but the stored row is already a success, so beforeUpsert
  // drops it and printed keeps a single entry.
  expect(await outcome("good", good)).toEqual([CommandStatus.Success, null]);
  expect(printed).toEqual([
    expect.objectContaining({ labelIds: [labelId], quantity: 2, mobileAppCommandId: "good", result: {} }),
  ]);

  const error = CommandStatus.Error;
  // "late" is 32 seconds old, past the limit of 30. "twice" names one label two times, so the
  // query counts 1 where 2 ids were given. "strange" is refused by its type before print runs,
  // which leaves its error code null.
  for (const [id, changes, code] of [
    ["late", { data, createTime: nowInSeconds() - 32 }, "CLOUD_PRINT_JOB_TIMEOUT"],
    ["empty", { data: "{}" }, "CLOUD_PRINT_JOB_MISSING_LABEL_IDS"],
    [
      "twice",
      { data: JSON.stringify({ labelIds: [labelId, labelId] }) },
      "CLOUD_PRINT_JOB_INVALID_LABEL_IDS",
    ],
    ["unreadable", { data: "{" }, "CLOUD_PRINTING_ERROR"],
    ["failing", { data: JSON.stringify({ labelId, quantity: "wrong" }) }, "CLOUD_PRINTING_ERROR"],
    ["strange", { data, type: "Dance" }, null],
  ] as const)
    expect(await outcome(id, changes), id).toEqual([error, code]);
  // A command for another device is stored but not carried out, so it stays pending.
  await receive("MobileAppCommand", { id: "of another", ...request, data, targetDeviceId: "another" });
  expect(await location.write.runQuery("SELECT id FROM MobileAppCommand WHERE status = 'PENDING'")).toEqual([
    { id: "of another" },
  ]);
});
