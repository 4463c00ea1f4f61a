/*
 * Runs uploads and downloads between a device and a test server and checks what both databases
 * hold afterwards. A saved edit leaves a mark in DirtyEvent, an upload sends the marked rows and
 * clears the marks of those that are settled, and a download fetches the server's rows and moves
 * the time of the last sync. A typical test makes an edit, adds a fault or a second device, syncs,
 * and compares `here`, `there` and the marks. The location and the item's `id` are set up anew
 * before each test.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { recentEntries } from "../core/logging";
import { SyncSubscriptionRegistry } from "../graphql/client/SyncSubscriptionRegistry";
import type { TableRows } from "../http/syncHttpClient";
import { StorageFullError } from "../platform/sqlite";
import { syncManual } from "../state/syncInfo";
import { connectDevice } from "../testing/connectDevice.node";
import { startLocation, type RunningLocation } from "../testing/runningLocation.node";
import { readLastSync } from "./engine/lastSync";
import { type Mark, syncUp } from "./engine/syncUp";
import { sendLastChanges } from "./sendLastChanges";
import { syncDown } from "./tasks/syncDownTask";
import { runManualSync } from "./tasks/syncManualTask";
import { syncUpWorker } from "./tasks/syncUpWorker";

const UP = "/api/syncUp";
const DOWN = "/api/syncDown";

let location: RunningLocation;
let id: string;

// These first syncs empty the queue and bring the device up to date, so the marks that a test
// finds come from its own edits. The item is one that is still open, with no answer yet.
beforeEach(async () => {
  location = await startLocation();
  await location.download();
  await location.run(syncUpWorker);
  await location.run(syncDown);
  [id = ""] = await location.openItems();
});
afterEach(() => location.stop());

/**
 * Saves through the repository, which also leaves the mark that an upload looks for. `here` and
 * `there` then read the same row on the device and on the server.
 */
const answer = async (resultText: string) => {
  const results = location.write.getRepository("ItemResult");
  results.update({ id, resultText });
  await results.save();
};
const marks = () => location.write.runQuery("SELECT itemId FROM DirtyEvent WHERE tableName = 'ItemResult'");
const here = async () =>
  (await location.write.getRepository("ItemResult").findOne({ where: { id } }))?.resultText;
const there = () =>
  location.server.database().query("SELECT resultText FROM ItemResult WHERE id = ?", id)[0]?.resultText;

test("an answer goes up and comes back; one given while it is on its way goes up too", async () => {
  await answer("first");
  // The second answer is saved after the request has left and before its response arrives.
  // Clearing the row's mark on that response would lose it, so the same manual sync has to send
  // the row once more.
  location.requests.beforeAnswer(UP, () => answer("second"));
  await location.run(() => runManualSync(syncManual({ shouldSyncDown: false })));
  expect([there(), await marks()]).toEqual(["second", []]);
  await location.run(syncDown);
  expect(await here()).toBe("second");
  expect(location.state.syncInfo).toMatchObject({ syncingUp: false, recordUpload: 0, dirtyEventCount: 0 });
});

test("an upload that waits for another one doesn't send its rows again, which may have come back changed", async () => {
  await answer("first");
  const sent = location.requests.sent.length;
  const waiting = await location.write.runQuery<Mark>("SELECT * FROM DirtyEvent");
  // Both calls get the same marks, and the one that waits has to notice that they are settled.
  // `toMatchObject` on an array also compares its length, so exactly one request may follow.
  await Promise.all([syncUp(location.write, waiting), syncUp(location.write, waiting)]);
  expect(location.requests.sent.slice(sent)).toMatchObject([{ path: UP }]);
});

test("a row that is changed while its upload waits still goes up with those that belong to it", async () => {
  await answer("first");
  const waiting = await location.write.runQuery<Mark>("SELECT * FROM DirtyEvent");
  await answer("second");
  await syncUp(location.write, waiting);
  expect(there()).toBe("second");
});

test("a number stays as somebody typed it on this device, also when an older version changes its row", async () => {
  const phones = location.write.getRepository("Phone");
  const typed = { number: 7_700_900_123, typedNumber: "07700 900123" };
  const phone = phones.create(typed);
  await phones.save();
  await location.run(syncUpWorker);
  const other = await connectDevice(location.server.address);
  // The other device sends null for `typedNumber`. The download must take over `primary` from the
  // same row and still keep the text typed here.
  await other.syncUp("Phone", { ...phone, typedNumber: null, primary: 1, syncedTime: 2e9 });
  await location.run(syncDown);
  expect(await phones.findOne({ where: { id: phone.id } })).toMatchObject({ ...typed, primary: 1 });
});

test("an upload names no column that the company's own server may lack", async () => {
  const lacking = {
    GeoLocation: ["active", "radius"],
    ListTemplate: ["contentGroupId"],
    WorkOrderInstance: ["contentGroupId"],
    ItemTemplate: ["naType", "subListTemplateId"],
    Note: ["locationId", "resolverId", "resolveTime", "deleterId"],
    NoteAction: ["locationId"],
    Phone: ["typedNumber"],
  } as const;
  for (const table of Object.keys(lacking) as (keyof typeof lacking)[]) {
    const rows = location.write.getRepository(table);
    rows.create({});
    await rows.save();
  }
  await location.run(syncUpWorker);
  const sent = location.requests.sent.at(-1)?.body.changedRecords as readonly TableRows[];
  // Gives undefined when the table is missing from the request, so the check for exactly `false`
  // also fails if a row did not go up at all.
  const named = (name: string, column: string) =>
    sent.find(({ table }) => table === name)?.keys.includes(column);
  for (const [table, columns] of Object.entries(lacking))
    for (const column of columns) expect(named(table, column), `${table}.${column}`).toBe(false);
});

test("screens of what the server has are read again once that has this device's rows", async () => {
  const read: string[] = [];
  const stops = ["ItemResult", "Note"].map((table) =>
    SyncSubscriptionRegistry.subscribe(
      table,
      () => [table],
      () => read.push(table),
      true,
    ),
  );
  await answer("first");
  // A local edit alone must not trigger a new read, since the server would still answer with the
  // old value. Note gets no new rows, so its subscriber stays silent throughout.
  expect(read).toEqual([]);
  await location.run(syncUpWorker);
  expect([there(), read]).toEqual(["first", ["ItemResult"]]);
  for (const stop of stops) stop();
});

test("the server's rows never overwrite what has not gone up, wherever the edit falls", async () => {
  const other = await connectDevice(location.server.address);
  const syncedTime = await readLastSync(location.write);
  await other.syncUp("ItemResult", { id, syncedTime, resultText: "theirs", assignmentId: "their task" });
  // The edit is saved after the device has asked and before it has its rows. The answer brings
  // "theirs", but by then the row has a mark, so the local text has to stay.
  location.requests.beforeAnswer(DOWN, () => answer("mine"));
  await location.run(syncDown);
  expect(await here()).toBe("mine");
  // Both devices have changed the row. The server merges the changes, and this device gets the other one's.
  await location.run(syncUpWorker);
  await location.run(syncDown);
  expect(there()).toBe("mine");
  expect(await location.write.getRepository("ItemResult").findOne({ where: { id } })).toMatchObject({
    resultText: "mine",
    assignmentId: "their task",
  });
});

test.each([
  ["before this device hears of it", false],
  ["when this device has heard of it", true],
])(
  "a list that another device has submitted keeps its answers; a late one goes up %s",
  async (_, isHeard) => {
    const other = await connectDevice(location.server.address);
    const syncedTime = await readLastSync(location.write);
    const [item] = await location.write.runQuery("SELECT listInstanceId FROM ItemResult WHERE id = ?", [id]);
    const [person] = await location.write.runQuery("SELECT id, firstName FROM Person LIMIT 1");
    const list = { id: item?.listInstanceId, syncedTime };
    // The list closes at 1000 with an answer from 900. The answer given below is from 1100 and
    // hence late: the server keeps "submitted", while the late one lives on in ItemAudit and in a
    // message that names the person.
    await other.syncUp("ListInstance", { ...list, completionTime: 1000, submitPersonId: "a" });
    await other.syncUp("ItemResult", {
      id,
      syncedTime,
      resultText: "submitted",
      completionTime: 900,
      swept: 1,
    });

    const results = location.write.getRepository("ItemResult");
    results.update({ id, resultText: "late", completionTime: 1100, personId: String(person?.id) });
    await results.save();
    if (isHeard) await location.run(syncDown);
    expect(await here()).toBe("late");
    await location.run(syncUpWorker);
    await location.run(syncDown);
    expect([await here(), there(), await marks()]).toEqual(["submitted", "submitted", []]);
    const history = await location.write.runQuery("SELECT * FROM ItemAudit WHERE listInstanceId = ?", [
      String(item?.listInstanceId),
    ]);
    expect(history).toMatchObject([{ resultText: "late", personId: person?.id }]);
    const [toast] = location.state.toaster.toastList;
    expect(toast?.content).toMatch(
      new RegExp(`^${String(person?.firstName)} .*: An answer to ".+" came after`),
    );
  },
);

test("after a lost answer the same rows go up again, and the server has them once", async () => {
  const notes = location.write.getRepository("Note");
  const { id: noteId } = notes.create({ body: "Oven is cold" });
  await notes.save();
  // The server stores the note but its answer gets lost, so the device can't tell and must keep
  // the mark. The row keeps its id when it goes up again, which is why the server ends with one
  // note and not two.
  location.server.faults.add({ kind: "loseAnswer", path: UP, times: 1 });
  await location.run(syncUpWorker);
  expect(location.state.syncInfo).toMatchObject({
    serverStatus: "unreachable",
    syncUpError: expect.any(Error),
  });
  await location.run(syncUpWorker);
  expect(await location.write.runQuery("SELECT * FROM DirtyEvent")).toEqual([]);
  expect(location.server.database().query("SELECT id FROM Note WHERE id = ?", noteId)).toHaveLength(1);
  expect(location.state.syncInfo).toMatchObject({ syncUpError: null });
});

test("a refused row stays as it was entered, goes up no more until it changes, and the log says why", async () => {
  await answer("refused");
  location.server.faults.add({ kind: "refuseRows", path: UP, times: 1 });
  await location.run(syncUpWorker);
  // A row that the server refuses by itself loses its mark, unlike the rows of a request that is
  // refused as a whole, which wait. The next edit marks it again, and that gets "taken" through.
  expect([await marks(), await here(), there()]).toEqual([[], "refused", null]);
  expect(JSON.stringify(recentEntries())).toContain("Refused on request");
  await answer("taken");
  await location.run(syncUpWorker);
  expect(there()).toBe("taken");
});

test("what is too much for one request goes up in several, and a row that is too large alone keeps no other back", async () => {
  location.server.faults.add({ kind: "limitBody", bytes: 8000, path: UP });
  const notes = location.write.getRepository("Note");
  // "Soup " 2000 times is 10,000 characters, above the limit of 8000 bytes even alone. The 60
  // short notes and the answer fit once they are divided among several requests.
  const { id: large } = notes.create({ body: "Soup ".repeat(2000) });
  for (let count = 0; count < 60; count += 1) notes.create({ body: `note ${count}` });
  await notes.save();
  await answer("mine");
  await location.run(syncUpWorker);
  expect(await location.write.runQuery("SELECT itemId FROM DirtyEvent")).toEqual([{ itemId: large }]);
  const arrived = location.server.database().query("SELECT id FROM Note WHERE body LIKE 'note %'");
  expect([there(), arrived.length]).toEqual(["mine", 60]);
  expect(location.state.syncInfo).toMatchObject({ syncUpError: null, dirtyEventCount: 1 });

  location.server.faults.clear();
  await location.run(syncUpWorker);
  expect(await location.write.runQuery("SELECT itemId FROM DirtyEvent")).toEqual([]);
});

/** Writes notes that a firewall takes for an attack at some places, and others at the rest. Gives the ids of the former. */
const writeNotes = async (count: number, badPlaces: readonly number[]) => {
  const notes = location.write.getRepository("Note");
  const ids = Array.from({ length: count }, (_, at) => {
    // The word "select" is what the faults below look for, so it may appear in no other note.
    const body = badPlaces.includes(at) ? `Guests select two sides from menu ${at}` : `note ${at}`;
    return notes.create({ body }).id;
  });
  await notes.save();
  // Comes in the order of `badPlaces`, which has to be ascending to match `waiting`, since that
  // goes by the ids of the marks.
  return badPlaces.map((at) => ids[at]);
};
const waiting = async () =>
  (await location.write.runQuery("SELECT itemId FROM DirtyEvent ORDER BY id")).map(({ itemId }) => itemId);
/** Gives how many requests an upload takes. */
const countRequests = async () => {
  const before = location.requests.sent.length;
  await location.run(syncUpWorker);
  return location.requests.sent.length - before;
};

/** With 200, a server says in its answer that it has refused the request. */
test.each([403, 400, 422, 500, 200])(
  "rows that are refused with status %i wait, hold no others back, and go up once they are let through",
  async (status) => {
    const lift = location.server.faults.add({ kind: "block", text: "select", path: UP, status });
    // Seven of 300 notes are blocked: one at each end, four in a row, and one in between. `first`
    // is the note at place 0, which is reworded below; `bad` holds the other six.
    const [first, ...bad] = await writeNotes(300, [0, 90, 91, 92, 93, 205, 299]);
    await answer("mine");
    await location.run(syncUpWorker);
    expect([there(), await waiting()]).toEqual(["mine", [first, ...bad]]);
    expect(location.state.syncInfo).toMatchObject({ syncUpError: expect.any(Error), dirtyEventCount: 7 });

    const notes = location.write.getRepository("Note");
    notes.update({ id: String(first), body: "Guests choose two sides" });
    await notes.save();
    expect(await countRequests()).toBeLessThan(8);
    expect(await waiting()).toEqual(bad);
    // Whoever leaves the device loses no more than what is refused.
    await answer("last");
    // The elements are awaited from left to right, so the last upload has ended before the server
    // and the queue are read. False tells that rows are left.
    expect([await sendLastChanges(), there(), await waiting()]).toEqual([false, "last", bad]);

    // A few are tried each time, so that those that may pass by now get their turn.
    lift();
    // "menu 9" fits the notes at 90, 91, 92 and 93 but not those at 205 and 299. Two runs give
    // these last two their turn, though they stand behind four that still fail; `slice(0, 4)` is
    // what remains.
    const liftRest = location.server.faults.add({ kind: "block", text: "menu 9", path: UP, status });
    await location.run(syncUpWorker);
    await location.run(syncUpWorker);
    expect(await waiting()).toEqual(bad.slice(0, 4));

    liftRest();
    expect([await countRequests(), await waiting()]).toEqual([1, []]);
    expect(location.state.syncInfo.syncUpError).toBeNull();
  },
);

test("after a refusal that lasted a moment the requests grow again", async () => {
  await writeNotes(2000, []);
  location.server.faults.add({ kind: "fail", status: 500, path: UP, times: 6 });
  // At most 24 requests, six of them failed, leave 18 for 2000 notes. That is over 111 notes for
  // each on average, so the requests can't stay small after the refusals.
  expect(await countRequests()).toBeLessThan(25);
  expect(await waiting()).toEqual([]);
});

test("a table of which the server refuses every row doesn't hold back a clock-in behind it", async () => {
  // A single NoteAction row gets the whole request refused. The comments are saved first and so
  // stand before the clock-in, which has to go up in a request without them.
  location.server.faults.add({ kind: "block", text: '"table":"NoteAction"', path: UP, status: 400 });
  const [comments, punches] = location.write.getRepositories("NoteAction", "ClockPunch");
  for (let count = 0; count < 100; count += 1) comments.create({ body: "Done" });
  await comments.save();
  const { id: punchId } = punches.create({ clockIn: 1 });
  await punches.save();
  expect(await countRequests()).toBeLessThan(100);
  expect(location.server.database().query("SELECT id FROM ClockPunch WHERE id = ?", punchId)).toHaveLength(1);
  expect(await waiting()).toHaveLength(100);
});

test.each([
  ["a status", { kind: "fail", status: 470 }],
  ["its answer", { kind: "rubbish", text: '{"error":true,"statusCode":470}' }],
] as const)("a server that asks for an update with %s gets no more requests", async (_, fault) => {
  location.server.faults.add({ ...fault, path: UP });
  await writeNotes(10, []);
  // One request and ten waiting rows: the upload must neither try again nor split the request to
  // look for a bad row, as it does after other refusals.
  expect([await countRequests(), (await waiting()).length]).toEqual([1, 10]);
});

test.each([403, 500])(
  "what was refused altogether with status %i goes up as usual once everything is let through",
  async (status) => {
    const lift = location.server.faults.add({ kind: "fail", status, path: UP });
    await writeNotes(10, []);
    await answer("mine");
    await location.run(syncUpWorker);
    expect(await waiting()).toHaveLength(11);
    lift();
    // In one request, in which parents go before their children.
    expect([await countRequests(), await waiting()]).toEqual([1, []]);
  },
);

test("a network that refuses everything is asked a few times, and refused rows at the front wait behind the others", async () => {
  const lift = location.server.faults.add({ kind: "block", text: "", path: UP });
  const bad = await writeNotes(300, [0, 1, 2]);
  // Trying each of the 300 notes alone would take hundreds of requests, so the upload has to give
  // up early when nothing passes.
  expect(await countRequests()).toBeLessThan(10);
  expect(await waiting()).toHaveLength(300);
  lift();
  location.server.faults.add({ kind: "block", text: "select", path: UP });
  // The three blocked notes stand first in the queue, and one run must still get the other 297
  // through.
  await location.run(syncUpWorker);
  expect(await waiting()).toEqual(bad);
});

test("nothing is missed when others change rows in the very second of a download", async () => {
  const other = await connectDevice(location.server.address);
  // The rounds follow each other without a pause, so a change can fall in the same second as the
  // download before it. A device that asked only for later seconds would miss it.
  for (const resultText of ["a", "b", "c"]) {
    const syncedTime = await readLastSync(location.write);
    await other.syncUp("ItemResult", { id, syncedTime, resultText });
    await location.run(syncDown);
    expect(await here()).toBe(resultText);
  }
});

test.each([
  ["the server fails", () => location.server.faults.add({ kind: "fail", status: 500, path: DOWN, times: 1 })],
  ["the answer gets lost", () => location.server.faults.add({ kind: "loseAnswer", path: DOWN, times: 1 })],
  [
    "a row cannot be written",
    () =>
      location.write.executeSql([
        ["CREATE TRIGGER no BEFORE UPDATE ON ItemResult BEGIN SELECT RAISE(ABORT, 'no'); END"],
      ]),
  ],
])("the time of the last sync stays when %s, and the rows come the next time", async (_name, fail) => {
  const other = await connectDevice(location.server.address);
  const before = await readLastSync(location.write);
  await other.syncUp("ItemResult", { id, syncedTime: before, resultText: "news" });
  // The trigger of the third case makes SQLite abort each update of ItemResult, so there the
  // answer arrives and fails while it is written.
  await fail();
  await location.run(syncDown);
  // Had the time moved on despite the failure, the next download would ask only for what came
  // later, and "news" would be missed.
  expect(await readLastSync(location.write)).toBe(before);
  expect(location.state.syncInfo).toMatchObject({ syncingDown: false, syncDownError: expect.any(Error) });

  await location.write.executeSql([["DROP TRIGGER IF EXISTS no"]]);
  await location.run(syncDown);
  expect(await readLastSync(location.write)).toBeGreaterThan(before);
  expect([await here(), location.state.syncInfo.syncDownError]).toEqual(["news", null]);
});

test("on a full device nothing is half written, the screen says why, and the next try saves", async () => {
  const [pages] = await location.write.runQuery("PRAGMA page_count");
  // With the limit at the present page count the database can't grow, and 500,000 times 8
  // characters, 4 million in all, don't fit in what is free.
  await location.write.runQuery(`PRAGMA max_page_count = ${Number(pages?.page_count)}`);
  const text = "Halibut ".repeat(500_000);
  await expect(answer(text)).rejects.toThrow(StorageFullError);
  // The row and its mark have to be written together or not at all: a change without a mark would
  // not go up.
  expect([await here(), await marks()]).toEqual([null, []]);
  expect(location.state.toaster.toastList).toMatchObject([{ toastId: "DEVICE_FULL" }]);
  await location.write.runQuery("PRAGMA max_page_count = 4294967294");
  await answer(text);
  expect([await here(), await marks()]).toEqual([text, [{ itemId: id }]]);
});

test("rows in a wrong shape do not pass for a download", async () => {
  const before = await readLastSync(location.write);
  for (const data of [
    "none",
    [{ table: "ItemResult" }],
    [{ table: "ItemResult", keys: ["id"], rows: [7] }],
  ]) {
    // The status and the time are in order, so the shape of `data` alone has to cause the failure.
    // If the time were stored all the same, it would show as `before + 100`.
    const text = JSON.stringify({ statusCode: 200, proposedServerTimeStamp: before + 100, data });
    location.server.faults.add({ kind: "rubbish", text, path: DOWN, times: 1 });
    await location.run(syncDown);
    expect(location.state.syncInfo.syncDownError, text).toBeInstanceOf(Error);
    expect(await readLastSync(location.write)).toBe(before);
  }
});

test.each([
  ["the page of a guest network", undefined],
  ["half an answer", '{"statusCode":200,"data":[{"table":"ItemRes'],
  ["an object of somebody else", '{"message":"Please sign in","ok":true}'],
  [
    "a guest network's request to sign in",
    '{"status":"login_required","data":{"url":"https://wifi.example"}}',
  ],
  ["such a request with an empty error", '{"statusCode":"login","error":"","data":{}}'],
  ["nothing", ""],
])("%s instead of an answer loses nothing, and shows as a failure", async (_name, text) => {
  const before = await readLastSync(location.write);
  await answer("mine");
  // This fault names no path and no `times`, so it meets the upload and the download alike, and
  // lasts until `end` is called.
  const end = location.server.faults.add({ kind: "rubbish", text });
  await location.run(syncUpWorker);
  await location.run(syncDown);
  expect([await marks(), await here(), await readLastSync(location.write)]).toEqual([
    [{ itemId: id }],
    "mine",
    before,
  ]);
  expect(location.state.syncInfo).toMatchObject({
    syncUpError: expect.any(Error),
    syncDownError: expect.any(Error),
  });
  end();
  await location.run(syncUpWorker);
  await location.run(syncDown);
  expect([await marks(), there()]).toEqual([[], "mine"]);
  expect(location.state.syncInfo).toMatchObject({ syncUpError: null, syncDownError: null });
});

test.each([
  [200, { syncedTime: 1775000000 }, 1],
  [207, { data: [] }, 1],
  // What follows could be anybody's, so the device asks whether the server is there, and sends the rows again.
  [200, {}, 3],
  [200, { statusCode: 0 }, 3],
  [200, { statusCode: 200, error: null }, 3],
  [200, { statusCode: "1000", data: null, logId: "a" }, 3],
])("an upload that the server answers with status %i and %o has arrived", async (status, body, requests) => {
  await answer("mine");
  const { fetch } = globalThis;
  globalThis.fetch = async (input, init) => {
    // The real server gets the request and stores the rows. Only the answer to an upload is
    // replaced, so the question whether the server is there gets its true answer. Three requests
    // are the upload, that question and the upload again.
    const response = await fetch(input, init);
    return response.url.endsWith(UP) ? Response.json(body, { status }) : response;
  };
  expect([await countRequests(), there(), await marks()]).toEqual([requests, "mine", []]);
  expect(location.state.syncInfo.syncUpError).toBeNull();
});

test.each([0, 200, 302])(
  "what a guest network has answered with code %i goes up again, also when somebody signs in at that moment",
  async (statusCode) => {
    await answer("mine");
    const page = { kind: "rubbish", text: JSON.stringify({ statusCode, login: "wifi.example" }) } as const;
    const signIn = location.server.faults.add(page);
    await location.run(syncUpWorker);
    expect(await marks()).toHaveLength(1);
    signIn();
    // Here the sign-in falls between two requests: the page answers the first upload, and what
    // follows reaches the server. That the server is there now doesn't prove that the first upload
    // arrived, so the rows must be sent again within this run.
    location.server.faults.add({ ...page, path: UP, times: 1 });
    await location.run(syncUpWorker);
    expect([there(), await marks()]).toEqual(["mine", []]);
  },
);

test("an answer to a download that only names the time says that nothing has changed", async () => {
  const time = (await readLastSync(location.write)) + 100;
  // The time comes as text and without `data`. It has to be stored as a number, and the missing
  // list counts as no changes rather than as a wrong shape.
  const text = `{"proposedServerTimeStamp":"${time}"}`;
  location.server.faults.add({ kind: "rubbish", text, path: DOWN, times: 1 });
  await location.run(syncDown);
  expect([await readLastSync(location.write), location.state.syncInfo.syncDownError]).toEqual([time, null]);
});
