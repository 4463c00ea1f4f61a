/*
 * Drives a running server over HTTP and sockets as devices and accounts do, and checks both its
 * answers and the rows in its database. The server below starts once, and the tests that use it
 * share its data, so what one of them stores or finishes is still there for the next. They also
 * share `now`, the server's clock: a test that moves it has to set it back to MORNING. The tests
 * of conflicting changes connect two devices, take a version with syncDown, send from both with
 * syncUp, then read the row that results.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { io } from "socket.io-client";
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { removeData, startServer } from ".";
import {
  APP_TYPE,
  DEVICE_APPROVED,
  DEVICE_DELETED,
  DEVICE_WAITING_FOR_APPROVAL,
  deviceStatus,
  generateFileUploadCreds,
  getAuthCodes,
  getDownloadURL,
  graphQLApiPath,
  graphQLDeviceAuth,
  graphQLUserAuth,
  INVALID_AUTH_CODE,
  userGrants,
  webHealthCheck,
} from "../app/core/constants";
import { toGlobalId } from "../app/core/globalId";
import type { UploadInfo } from "../app/http/deviceHttpClient";
import type { TableRows } from "../app/http/syncHttpClient";
import { connectDevice, post, rowsOfTable } from "../app/testing/connectDevice.node";
import { startLocalServer } from "../app/testing/localServer.node";
import type { Row } from "./data/tables";

/**
 * Months count from 0, so this is 9:30 on 11 March, in the time zone of the machine that runs the
 * tests.
 */
const MORNING = new Date(2026, 2, 11, 9, 30).getTime();
/**
 * The server reads this through a closure, so an assignment here moves its clock at once.
 * Milliseconds, whereas the tables keep seconds.
 */
let now = MORNING;
/**
 * Collects the rows that the server announces. Whoever wants only the news from some point on
 * empties it in place, because the server's callback keeps pushing into this same array.
 */
const announced: TableRows[] = [];

const server = await startLocalServer({
  clock: { now: () => now },
  onRows: (updates) => void announced.push(...updates),
  passTime: async (milliseconds) => (now += milliseconds),
});
// A test that fails halfway would otherwise leave its fault behind, and the tests after it would
// fail too.
afterEach(() => server.faults.clear());

/** An open answer, as a device has it that last synchronised at this time. */
const answerAt = (syncedTime: number | undefined) => {
  // The version goes in after the rest of the row, so it replaces the stored syncedTime. That
  // makes the server treat the change as one that started from the given version.
  const { id = "", ...row } = openAnswer({});
  return { ...row, id: String(id), syncedTime } as Row & { readonly id: string };
};
const openAnswer = (device: { locationId?: string }) => {
  // Answers that are given, or whose list is finished, drop out of this query. Calls return the
  // same row until a test completes it, so tests can meet rows that earlier ones have changed.
  const [row] = server.database(device.locationId).query(
    `SELECT * FROM ItemResult WHERE completionTime IS NULL AND resultText IS NULL
        AND listInstanceId IN (SELECT id FROM ListInstance WHERE completionTime IS NULL) ORDER BY rowid LIMIT 1`,
  );
  if (!row) throw new Error("Every answer is given");
  return row;
};
const stored = (id: unknown) =>
  server.database().query("SELECT * FROM ItemResult WHERE id = ?", String(id))[0];

test("a device gets in with a code, waits when it has to, and signs people in", async () => {
  // An unknown code is no HTTP error: the status is 200 and the refusal stands in the body's
  // statusCode.
  const bad = await post(server.address, deviceStatus, { type: APP_TYPE, authCode: "WRONG" });
  expect(bad).toMatchObject({ status: 200, body: { statusCode: INVALID_AUTH_CODE } });

  // Adding a fault returns the function that takes just this one back; calling it further down
  // lets the device in.
  const approveAll = server.faults.add({ kind: "waitForApproval" });
  // The space at the end is deliberate: a code typed that way has to be accepted.
  const first = { type: APP_TYPE, authCode: "harbor ", deviceMode: "PERSONAL" };
  const accepted = (await post(server.address, deviceStatus, first)).body;
  // The second request repeats what the first answer handed out, so that the server recognises the
  // device and doesn't begin with another one.
  const waiting = (await post(server.address, deviceStatus, { ...first, ...accepted, deviceName: "Tablet" }))
    .body;
  expect(waiting).toMatchObject({
    statusCode: DEVICE_WAITING_FOR_APPROVAL,
    locationName: "Harborside Kitchen",
  });
  // The key is what a device signs in with, so it must not be handed out before the approval.
  expect(waiting).not.toHaveProperty("deviceKey");
  approveAll();
  // Once approved, the device asks by its physicalDeviceId, without the code. It has to get the
  // same deviceId as while it waited, and the mode that it chose then.
  const ask = { type: APP_TYPE, physicalDeviceId: waiting.physicalDeviceId };
  const approved = (await post(server.address, deviceStatus, ask)).body;
  expect(approved).toMatchObject({
    statusCode: DEVICE_APPROVED,
    deviceId: waiting.deviceId,
    deviceMode: "PERSONAL",
  });

  const device = await connectDevice(server.address);
  const { deviceId, deviceKey } = device.credentials;
  const login = await post(server.address, graphQLDeviceAuth, { appId: "a", deviceId, password: deviceKey });
  const token = login.headers.get("kevra_auth_token") ?? "";
  const [person] = server.database().query("SELECT id FROM Person");
  const signIn = { appId: "a", password: deviceKey, personId: person?.id };
  const personal = await post(server.address, `${graphQLDeviceAuth}/person`, signIn, {
    kevra_auth_token: token,
  });
  // Three parts of URL-safe characters with dots between them, the shape of a JSON Web Token. Only
  // the shape is checked here.
  expect(personal.headers.get("kevra_auth_token")).toMatch(/^[\w-]+\.[\w-]+\.[\w-]+$/);

  const query = "query Locations_online_Query($mode: ModeInput!) { locations(mode: $mode) { id name } }";
  const mode = { mode: "LOCATION", id: toGlobalId("Location", device.locationId ?? "") };
  const headers = { kevra_auth_token: token, kevra_companyid: String(device.approved.companyId) };
  // The answer has to list the registry's locations in the same order and number, because
  // toMatchObject compares arrays item by item. Their ids go out as global ids, not as the
  // registry keeps them.
  const online = await post(server.address, graphQLApiPath, { query, variables: { mode } }, headers);
  expect(online.body).toMatchObject({
    data: {
      locations: server.registry
        .locations()
        .map(({ id, name }) => ({ id: toGlobalId("Location", id), name })),
    },
  });

  // A sync from 0 brings the location's other devices too, and the first row must not be the
  // asking device. Of PhysicalDevice, however, just one row comes down.
  const devices = rowsOfTable((await device.syncDown(0, ["Device"])).data, "Device");
  expect(devices.length).toBeGreaterThan(3);
  expect(devices[0]?.id).not.toBe(deviceId);
  expect(rowsOfTable((await device.syncDown(0, ["PhysicalDevice"])).data, "PhysicalDevice")).toHaveLength(1);
});

test("an account finds its locations, and the rights of its person", async () => {
  const { manager, employee } = server.entrance.accounts;
  // The address is sent in capitals to show that their case doesn't matter for finding the
  // account.
  const codes = await post(server.address, getAuthCodes, {
    email: manager.email.toUpperCase(),
    password: manager.password,
  });
  expect(codes.body.access).toEqual([
    {
      locations: server.entrance.places.map(({ code, name }) => ({ authCode: code, locationName: name })),
    },
  ]);
  // Signs in, takes the first company from the list of grants, and fetches the grants there. They
  // come back as JSON text, so that the patterns below find a right at whatever depth it stands.
  const grantsOf = async ({ email, password }: { readonly email: string; readonly password: string }) => {
    const user = await post(server.address, graphQLUserAuth, { username: email, password, appId: "a" });
    const headers = { kevra_auth_token: user.headers.get("kevra_auth_token") ?? "" };
    const [companyId] = (await (await fetch(server.address + userGrants, { headers })).json()) as [string];
    return JSON.stringify(
      await (await fetch(`${server.address}${userGrants}/${companyId}`, { headers })).json(),
    );
  };
  // The pattern needs isAdmin before isLocationAdmin in the text. The next one rejects either of
  // them, as true or as 1.
  expect(await grantsOf(manager)).toMatch(/"isAdmin":true.*"isLocationAdmin":1/);
  expect(await grantsOf(employee)).not.toMatch(/Admin":(true|1)/);
});

test("wrong credentials open nothing", async () => {
  const device = await connectDevice(server.address);
  const { credentials } = device;
  const { email } = server.entrance.accounts.manager;
  const statusOf = async (path: string, body: Readonly<Record<string, unknown>>, headers = {}) =>
    (await post(server.address, path, body, headers)).status;

  // Asking for codes with a wrong password reports it in the body, whereas the sign-ins below
  // answer with status 401.
  expect((await post(server.address, getAuthCodes, { email, password: "no" })).body).toEqual({
    statusCode: INVALID_AUTH_CODE,
  });
  expect(await statusOf(graphQLUserAuth, { username: email, password: "no" })).toBe(401);
  expect(await statusOf("/api/syncDown", { ...credentials, deviceKey: "0".repeat(64), lastSync: 0 })).toBe(
    401,
  );
  expect(await statusOf(graphQLDeviceAuth, { deviceId: credentials.deviceId, password: "no" })).toBe(401);

  // The device key alone is enough for this login; neither deviceId nor appId goes with it.
  const login = await post(server.address, graphQLDeviceAuth, { password: credentials.deviceKey });
  const token = login.headers.get("kevra_auth_token") ?? "";
  const refresh = (kevra_auth_token: string) =>
    fetch(`${server.address}/v1/refresh`, { headers: { kevra_auth_token } }).then(({ status }) => status);
  expect(await refresh(token)).toBe(200);
  expect(await refresh(`${token}x`)).toBe(401);
  // Thirteen hours on, the token that was just accepted has to be refused, so it lives no longer
  // than that. The clock goes back before the removal below, which is about another reason to
  // refuse.
  now += 13 * 3600 * 1000;
  expect(await refresh(token)).toBe(401);
  now = MORNING;

  // The device removes itself. Its next sync must name the deletion as the reason, so that the
  // device can tell it from a passing failure.
  const removal = { ...credentials, removeDeviceIds: [credentials.deviceId] };
  await post(server.address, "/api/DeactivateConnectedDevices", removal);
  expect(await device.syncDown(0)).toEqual({ error: true, statusCode: DEVICE_DELETED });
});

test("unknown tables and columns are refused, and nothing of their batch is stored", async () => {
  const device = await connectDevice(server.address);
  const row = openAnswer(device);
  // sqlite_master is SQLite's own list of tables. It exists in the database, but isn't one that
  // devices may write.
  expect(await device.syncUp("sqlite_master", { id: "x" })).toMatchObject({ error: true });
  expect(await device.syncUp("FeatureToggle", { uniqueId: "x", activated: 1 })).toMatchObject({
    error: true,
  });
  // This name would end the quoted column and turn the rest of the statement into a comment if it
  // became part of the SQL. Names can't be bound as parameters, so an unknown one has to stop the
  // batch.
  expect(await device.syncUp("ItemResult", { id: row.id, 'resultText" = 1 --': "x" })).toMatchObject({
    error: true,
  });
  // Known names with a missing value are a matter of the single row: "a" comes back in data as
  // refused, while "b" from the same batch is stored.
  const refused = await device.syncUp(
    "ItemResultValue",
    { id: "a", itemResultId: null },
    { id: "b", itemResultId: "c" },
  );
  expect(refused.data).toMatchObject([{ table: "ItemResultValue", itemId: "a" }]);
  expect(server.database().query("SELECT id FROM ItemResultValue WHERE id IN ('a', 'b')")).toEqual([
    { id: "b" },
  ]);
});

test("a row that can't be a row is refused alone", async () => {
  const device = await connectDevice(server.address);
  const [timeless, incomplete, whole] = ["4", "5", "6"].map((digit) => digit.repeat(32)) as [
    string,
    string,
    string,
  ];
  // One row has a time that is no number, the other lacks its itemResultId. The answers name just
  // these two; `whole`, sent in the same batch as the first, must not be among them.
  const answers = [
    await device.syncUp(
      "Phone",
      { id: timeless, number: 5550100, syncedTime: "yesterday" },
      { id: whole, number: 5550100, syncedTime: 0 },
    ),
    await device.syncUp("ItemResultValue", { id: incomplete }),
  ];
  expect(answers).toMatchObject([{ data: [{ itemId: timeless }] }, { data: [{ itemId: incomplete }] }]);
  expect(server.database().query("SELECT id FROM Phone WHERE id IN (?, ?)", timeless, whole)).toEqual([
    { id: whole },
  ]);
});

test.each(["number", "syncedTime"])("a row whose %s is too large is refused alone", async (column) => {
  const device = await connectDevice(server.address);
  const [large, asText, whole] = ["1", "2", "3"].map((digit) => digit.repeat(32));
  // The computed column comes last and so replaces the default before it. 1e17 fits into SQLite's
  // 64-bit integers but lies beyond Number.MAX_SAFE_INTEGER, about 9e15, so JavaScript couldn't
  // read it back exactly. Twenty ones as text exceed even 64 bits. The third row holds the largest
  // number that is still accepted.
  const refused = await device.syncUp(
    "Phone",
    { id: large, number: 5550100, syncedTime: 0, [column]: 1e17 },
    { id: asText, number: 5550100, syncedTime: 0, [column]: "1".repeat(20) },
    { id: whole, number: Number.MAX_SAFE_INTEGER, syncedTime: 0 },
  );
  expect(refused.data).toMatchObject([{ itemId: large }, { itemId: asText }]);
  expect(rowsOfTable((await device.syncDown(0, ["Phone"])).data, "Phone")).toContainEqual(
    expect.objectContaining({ id: whole, number: Number.MAX_SAFE_INTEGER }),
  );
});

test("the pages of a first download show one moment, whatever changes between them", async () => {
  const device = await connectDevice(server.address);
  const other = await connectDevice(server.address);
  // The first page names no time. The server proposes one, and the later pages have to repeat it
  // to show the same moment.
  const first = await device.page({ pageNumber: 1, pageSize: 400 });
  const timestamp = first.proposedServerTimeStamp ?? 0;
  const before = server.database().query("SELECT * FROM ItemResult ORDER BY rowid");

  // The last row is changed because its page is still to come, so an answer from the live table
  // would show the new text. The row added to an early table would push later rows onto other
  // pages if those were counted anew.
  const last = before.at(-1);
  await other.syncUp("ItemResult", { ...last, resultText: "changed meanwhile" });
  await other.syncUp("GeoLocation", { id: "a".repeat(32), city: "new in an early table" });

  const pages = [first];
  // Page numbers start at 1: with one page held, the next request is for page 2. It ends at the
  // first page without hasMore.
  while (pages.at(-1)?.hasMore)
    pages.push(await device.page({ timestamp, pageNumber: pages.length + 1, pageSize: 400 }));
  const rows = pages.flatMap(({ data }) => rowsOfTable(data, "ItemResult"));
  expect(pages.length).toBeGreaterThan(2);
  // Equal ids in equal order prove that no row was skipped or sent twice where one page ends and
  // the next begins.
  expect(rows.map(({ id }) => id)).toEqual(before.map(({ id }) => id));
  expect(rows.at(-1)?.resultText).toBe(last?.resultText);
  expect(rows[0]).not.toHaveProperty("syncedTime");

  const { credentials } = device;
  // The summary counts rows by table for the same moment. Its sum has to match what the pages
  // brought, although the tables have changed since.
  const summary = await post(server.address, "/api/initialSyncDownSummary", {
    ...credentials,
    timestamp,
    tables: [],
  });
  const total = Object.values(summary.body.tables as Readonly<Record<string, number>>).reduce(
    (a, b) => a + b,
    0,
  );
  expect(pages.flatMap(({ data }) => data ?? []).flatMap((update) => update.rows)).toHaveLength(total);

  // What the pages held back isn't lost: a sync from their timestamp brings the changed answer,
  // and no other, along with the new GeoLocation.
  const { data } = await device.syncDown(timestamp);
  expect(rowsOfTable(data, "ItemResult")).toMatchObject([{ id: last?.id, resultText: "changed meanwhile" }]);
  expect(rowsOfTable(data, "GeoLocation")).toHaveLength(1);
});

test("devices that change different columns of a row both keep their change; the later arrival wins a shared one", async () => {
  const [a, b] = [await connectDevice(server.address), await connectDevice(server.address)];
  const syncedTime = (await a.syncDown(0)).proposedServerTimeStamp;
  const row = answerAt(syncedTime);

  // Both send the whole row from the same version. The server has to find the columns that each
  // one changed: locationId only by a, sortOrder only by b. Both changed assignmentId, and b
  // arrived later.
  await a.syncUp("ItemResult", { ...row, locationId: "from a", assignmentId: "a" });
  await b.syncUp("ItemResult", { ...row, sortOrder: 400, assignmentId: "b" });
  expect(stored(row.id)).toMatchObject({ locationId: "from a", sortOrder: 400, assignmentId: "b" });

  // Taking a change back is a change, although the device still names the version that it started from.
  await a.syncUp("ItemResult", { ...row, assignmentId: "a" });
  // Measured against what this device sent before, locationId has changed back, so the original
  // returns. Its assignmentId is "a" as before, which is no change, so b's value stays.
  expect(stored(row.id)).toMatchObject({ locationId: row.locationId, sortOrder: 400, assignmentId: "b" });
});

test("the version of rows runs ahead of the clock, and nothing else does", async () => {
  const [a, b] = [await connectDevice(server.address), await connectDevice(server.address)];
  const row = answerAt((await a.syncDown(0)).proposedServerTimeStamp);
  const answer = { ...row, completionTime: 1000, personId: "a" };
  await a.syncUp("ItemResult", { ...answer, resultText: "from a" });
  // The clock stands still between the two changes, so a version taken from it alone couldn't tell
  // them apart. The version therefore has to move past `now`, while the audit entry below keeps
  // the exact time of the clock.
  const { syncedTime } = await b.syncUp("ItemResult", { ...answer, resultText: "from b" });
  expect(syncedTime).toBe(stored(row.id)?.syncedTime);
  expect(syncedTime).toBeGreaterThan(now / 1000);
  const entries = server
    .database()
    .query("SELECT createTime, updateTime FROM ItemAudit WHERE resultText = 'from a'");
  expect(entries).toEqual([{ createTime: now / 1000, updateTime: now / 1000 }]);
});

test("a finished list stays finished for a device that has not heard of it", async () => {
  const [a, b] = [await connectDevice(server.address), await connectDevice(server.address)];
  const [list] = server.database().query("SELECT * FROM ListInstance WHERE completionTime IS NULL LIMIT 1");
  const syncedTime = (await a.syncDown(0)).proposedServerTimeStamp;
  await a.syncUp("ListInstance", { ...list, syncedTime, completionTime: 1000, submitPersonId: "a" });
  // This row still has an empty completionTime and names no version. The empty value must not
  // reopen the list, yet the new incompleteCount has to be taken over.
  await b.syncUp("ListInstance", { ...list, syncedTime: null, incompleteCount: 1 });
  const [after] = server.database().query("SELECT * FROM ListInstance WHERE id = ?", String(list?.id));
  expect(after).toMatchObject({ completionTime: 1000, submitPersonId: "a", incompleteCount: 1 });
});

test("a batch whose answer got lost can come again and undoes nothing that happened since", async () => {
  const [a, b] = [await connectDevice(server.address), await connectDevice(server.address)];
  const syncedTime = (await a.syncDown(0)).proposedServerTimeStamp ?? 0;
  const row = answerAt(syncedTime);
  const change = { ...row, resultText: "from a" };

  // The server carries the batch out and only its answer is lost, once. To the device this looks
  // the same as a batch that never arrived, so it sends it again.
  server.faults.add({ kind: "loseAnswer", path: "/api/syncUp", times: 1 });
  await expect(a.syncUp("ItemResult", change)).rejects.toThrow();
  expect(stored(row.id)).toMatchObject({ resultText: "from a" });
  const seenByB = (await b.syncDown(syncedTime)).proposedServerTimeStamp ?? 0;
  // The second device has seen "from a" and changes it knowingly. The repeated batch after it
  // carries the older version and nothing new, so it must not bring "from a" back.
  await b.syncUp("ItemResult", { ...change, syncedTime: seenByB, resultText: "from b" });
  await a.syncUp("ItemResult", change);
  expect(stored(row.id)).toMatchObject({ resultText: "from b" });
  // The first device held its own value until now, so it has to hear of the second one's.
  const news = await a.syncDown(seenByB);
  expect(rowsOfTable(news.data, "ItemResult")).toMatchObject([{ id: row.id, resultText: "from b" }]);
  expect(server.database().query("SELECT id FROM ItemResult WHERE id = ?", row.id)).toHaveLength(1);
});

test("connected devices hear of each other's rows at once, until they are removed", async () => {
  const [a, b] = [await connectDevice(server.address), await connectDevice(server.address)];
  // Resolves with the error's message instead of rejecting, so a refusal can be compared like a
  // success. forceNew gives each device its own connection with its own headers; without
  // reconnection a removed device stays disconnected.
  const connect = async ({ approved, credentials }: typeof a, kevra_auth_token?: string) => {
    const login = await post(server.address, graphQLDeviceAuth, { password: credentials.deviceKey });
    const extraHeaders = {
      kevra_auth_token: kevra_auth_token ?? login.headers.get("kevra_auth_token") ?? "",
      kevra_location_id: String(approved.locationId),
      kevra_company_id: String(approved.companyId),
    };
    const socket = io(server.address, { extraHeaders, forceNew: true, reconnection: false });
    const outcome = await new Promise<string>((resolve) => {
      socket.on("connect", () => resolve("connected"));
      socket.on("connect_error", ({ message }) => resolve(message));
    });
    return { socket, outcome };
  };
  expect((await connect(a, "wrong")).outcome).toBe("The token does not fit the location");
  const [live, other] = [(await connect(a)).socket, (await connect(b)).socket];
  const heard = new Promise<readonly TableRows[]>((resolve) =>
    live.on("syncDown", (updates: readonly TableRows[], acknowledge: (answer: unknown) => void) => {
      // Acknowledges as a device does. The listener is in place before the other device sends, or
      // the push could pass unheard.
      acknowledge({ status: "ok" });
      resolve(updates);
    }),
  );
  other.emit("syncUp", [
    { table: "Printer", keys: ["id", "name"], rows: [["e".repeat(32), "Expo printer"]] },
  ]);
  expect(rowsOfTable(await heard, "Printer")).toMatchObject([{ id: "e".repeat(32), name: "Expo printer" }]);

  // Listens before the removal is requested, because the disconnect may come before the answer to
  // that request.
  const ended = new Promise((resolve) => live.on("disconnect", resolve));
  const removal = { ...b.credentials, removeDeviceIds: [a.credentials.deviceId] };
  await post(server.address, "/api/DeactivateConnectedDevices", removal);
  await ended;
  expect([live.connected, other.connected]).toEqual([false, true]);
  other.close();
});

test("files go up and come down through addresses that end", async () => {
  const { credentials } = await connectDevice(server.address);
  // The extension tries to climb out of the folder. The name that comes back must consist of two
  // parts of 32 hexadecimal digits, with nothing of the extension in it.
  const info = { ...credentials, companyFileInfo: { fileExtension: "../../x", type: 3 } };
  const { body } = await post<UploadInfo>(server.address, generateFileUploadCreds, info);
  expect(body.s3File).toMatch(/^[0-9a-f]{32}\/[0-9a-f]{32}$/);
  const url = body.presignedInfo?.url ?? "";
  expect((await fetch(url, { method: "PUT", body: "a photo" })).status).toBe(200);
  // A changed signature is refused, and so is reading through the address that was made for
  // uploading.
  expect((await fetch(url.replace("signature=", "signature=x"), { method: "PUT", body: "no" })).status).toBe(
    403,
  );
  expect((await fetch(url)).status).toBe(403);

  const device = await connectDevice(server.address);
  const id = "f".repeat(32);
  // The File row ties an id to the stored name, and the download is asked for by that id. `local`
  // is sent up, but must not come down again.
  await device.syncUp("File", { id, s3File: body.s3File, local: "photo.jpg", uploaded: 1 });
  const address = await post<string>(server.address, `${getDownloadURL}/${id}`, device.credentials);
  expect(await (await fetch(address.body)).text()).toBe("a photo");
  expect(rowsOfTable((await device.syncDown(0, ["File"])).data, "File")[0]).not.toHaveProperty("local");
  // Two hours later the same download address has to be refused.
  now += 2 * 3600 * 1000;
  expect((await fetch(address.body)).status).toBe(403);
  now = MORNING;
});

test("behind a web server with a certificate, the addresses of files have it too", async () => {
  const { credentials } = await connectDevice(server.address);
  // Sends the header with which a web server in front tells the scheme that the browser used. The
  // address takes over https; a value that is no web scheme leaves it at http.
  const schemeBehind = async (scheme: string) => {
    const headers = { "X-Forwarded-Proto": scheme };
    const { body } = await post<UploadInfo>(server.address, generateFileUploadCreds, credentials, headers);
    return new URL(body.presignedInfo?.url ?? "").protocol;
  };
  expect(await schemeBehind("https")).toBe("https:");
  expect(await schemeBehind("javascript")).toBe("http:");
});

test("each day brings its lists, and a finished delivery the next one", async () => {
  const openLists = () =>
    server.database().query(
      `SELECT title, deadline FROM ListInstance JOIN ListTemplate ON ListTemplate.id = listId
       WHERE completionTime IS NULL AND ListInstance.displayTime <= ? AND (expireTime IS NULL OR expireTime > ?) ORDER BY title`,
      now / 1000,
      now / 1000,
    );
  expect(openLists().map(({ title }) => title)).toContain("Opening kitchen");
  // Written straight to the table, past the sync, so the server isn't told. It has to notice at
  // the next access that no delivery is open and add one.
  server.database().sql.exec("UPDATE ListInstance SET completionTime = 1 WHERE deadline IS NULL");
  announced.length = 0;
  expect(openLists().map(({ title }) => title)).toContain("Receiving a delivery");
  // Devices hear of the whole list at once, not of one answer in it first.
  const [delivery] = server.database().query(
    `SELECT list.id, count(*) AS items FROM ListInstance list JOIN ListTemplate template ON template.id = list.listId
     JOIN ItemResult item ON item.listInstanceId = list.id
     WHERE title = 'Receiving a delivery' AND list.completionTime IS NULL GROUP BY list.id`,
  );
  const heard = rowsOfTable(announced, "ItemResult").filter(
    ({ listInstanceId }) => listInstanceId === delivery?.id,
  );
  // A row may be announced more than once, so distinct ids are counted. They have to equal the
  // number of answers in the new list.
  expect(new Set(heard.map(({ id }) => id)).size).toBe(delivery?.items);
  for (let hour = 0; hour < 48; hour++) {
    // Goes from 24 to 71 hours after the morning, hour by hour, so that nights and changes of day
    // are covered. The message names the hour at which too few lists are open.
    now = MORNING + (24 + hour) * 3600 * 1000;
    expect(openLists().length, new Date(now).toString()).toBeGreaterThan(4);
  }
  now = MORNING;
});

test("a list that a device has moved or signed keeps nobody from the location, and neither does a broken table", async () => {
  const device = await connectDevice(server.address);
  const lists = () => server.database().query("SELECT * FROM ListInstance WHERE createPersonId IS NULL");
  const syncedTime = (await device.syncDown(0)).proposedServerTimeStamp ?? 0;
  // Takes two lists displayed after 6:30, three hours before `now`. One then gets a displayTime of
  // 5, the other a person who created it; the next sync still has to work.
  const [moved, signed] = lists().filter(({ displayTime }) => Number(displayTime) > now / 1000 - 3 * 3600);
  await device.syncUp("ListInstance", { ...moved, displayTime: 5, syncedTime });
  await device.syncUp("ListInstance", { ...signed, createPersonId: "somebody", syncedTime });
  expect(await device.syncDown(0, ["ListInstance"])).not.toHaveProperty("error");

  const log = vi.spyOn(console, "error").mockReturnValue();
  onTestFinished(() => log.mockRestore());
  const { sql } = server.database();
  // With Note gone, work on the next day's lists fails. The location must open all the same, with
  // its lists, and the failure goes to the log. The table gets its name back because later tests
  // use the same database.
  sql.exec("ALTER TABLE Note RENAME TO Elsewhere");
  now += 24 * 3600 * 1000;
  const before = lists().length;
  expect(before).toBeGreaterThan(0);
  expect(log).toHaveBeenCalled();
  sql.exec("ALTER TABLE Elsewhere RENAME TO Note");
  now = MORNING;
});

test("a fault that strikes everything can be taken back", async () => {
  // Without a path the fault strikes even the health check. The request that removes faults has to
  // be exempt, or nobody could end it from outside.
  server.faults.add({ kind: "fail", status: 503 });
  const ask = async () => (await fetch(server.address + webHealthCheck)).status;
  expect(await ask()).toBe(503);
  await fetch(`${server.address}/control/faults`, { method: "DELETE" });
  expect(await ask()).toBe(200);
});

test("the data can be removed also when they are damaged, but not while a server uses them", async () => {
  const dataDir = mkdtempSync(join(tmpdir(), "kevra-data-"));
  onTestFinished(() => rmSync(dataDir, { recursive: true, force: true }));
  const running = await startServer({ dataDir });
  expect(() => removeData(dataDir)).toThrow("Another server is running with this data");
  await running.close();
  // Plain text in place of the database makes the start fail. Removing the data must therefore
  // work without opening it, and the start after that finds an empty folder.
  writeFileSync(join(dataDir, "registry.db"), "This was a database");
  await expect(startServer({ dataDir })).rejects.toThrow("not a database");
  removeData(dataDir);
  await (await startServer({ dataDir })).close();
});

test("a reset leaves folders alone that no server has used", () => {
  const dataDir = mkdtempSync(join(tmpdir(), "kevra-data-"));
  onTestFinished(() => rmSync(dataDir, { recursive: true, force: true }));
  // An empty folder and a missing one pass without an error, as there is nothing to lose. A folder
  // that holds only "files" could be somebody's own, so it is refused and left as it was.
  removeData(dataDir);
  removeData(join(dataDir, "missing"));
  mkdirSync(join(dataDir, "files"));
  expect(() => removeData(dataDir)).toThrow("No server has kept its data");
  expect(readdirSync(dataDir)).toEqual(["files"]);
});
