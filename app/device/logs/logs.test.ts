import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { forceUploadLogs, logTasks } from ".";
import { setContextInfo } from "../../core/context";
import { FlowMetrics, getSkarv, logLists, recentEntries, skarvSetStringForKey } from "../../core/logging";
import { createDynamicStore, type DynamicStore } from "../../core/store/dynamicStore";
import { plainClient } from "../../http/apiClient";
import { testAppState } from "../../platform/appState/index.node";
import { testFaults } from "../../platform/faults.node";
import { files } from "../../platform/files";
import { syncInfoReducer, updateSyncItem } from "../../state/syncInfo";
import { driveClock } from "../../testing/clock";
import { saveLogs } from "./logFiles";

const SECOND = 1000;
const time = driveClock();
let store: DynamicStore;
const finished = vi.fn();
const post = vi.spyOn(plainClient, "post");

interface Sent {
  readonly records?: readonly Readonly<Record<string, unknown>>[];
}
const sent = () => post.mock.calls.flatMap(([, body]) => (body as Sent).records ?? []);
const events = () => sent().map((record) => record["%sig"]);
const signatures = () => recentEntries().map(({ signature }) => signature);
/** Writes the entries at the end, since file operations don't follow the driven clock. */
const wait = async (seconds: number) => {
  await time.advance(seconds * SECOND);
  await saveLogs();
};

beforeEach(async () => {
  // Ends what the last test has begun to write.
  await saveLogs();
  await files.remove("logs");
  post.mockReset().mockResolvedValue({ data: {}, status: 200, statusText: "", headers: {} });
  finished.mockReset();
  store = createDynamicStore({
    reducers: { syncInfo: syncInfoReducer },
    middleware: [
      () => (next) => (action) => {
        if ((action as { type: string }).type === "LOGS_UPLOAD_FINISHED") finished();
        return next(action);
      },
    ],
    onUncaughtError: (error) => expect.fail(String(error)),
  });
});
afterEach(() => {
  testFaults.release();
});

test("without a line the log waits, and goes as soon as there is one", async () => {
  const task = store.runTask(logTasks);
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  logLists("LIST_OPENED", { "%dt": 12, list: "opening" });
  for (const metric of [null, () => ({ opened: 1 })]) {
    FlowMetrics.begin("LIST_OPENED", () => true, logLists, { "%metric": metric });
    FlowMetrics.end("LIST_OPENED");
  }
  store.dispatch(forceUploadLogs());
  await wait(0);
  await wait(40);
  expect([post.mock.calls.length, finished.mock.calls.length]).toEqual([0, 0]);
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await wait(20);
  await vi.waitFor(() => expect(finished).toHaveBeenCalledOnce());
  const lists = sent().filter((record) => record["%sig"] === "LIST_OPENED");
  expect(lists).toMatchObject([
    { _index: "kevra-lists", list: "opening" },
    { _index: "kevra-listsmetrics", "%dt": 12 },
    { _index: "kevra-lists", "%dt": 0 },
    { _index: "kevra-lists", "%dt": 0 },
    { _index: "kevra-listsmetrics", opened: 1 },
  ]);
  expect(recentEntries().at(-1)).toMatchObject({
    signature: "runPost end",
    fields: { offlineDelays: 2 },
  });
  task.cancel();
});

test("a full disk and a dead service disturb nobody, and later entries arrive", async () => {
  testFaults.watch((operation) => {
    if (operation.includes("logs")) throw new Error("disk full");
  });
  const task = store.runTask(logTasks);
  logLists("LOST");
  await wait(10);
  testFaults.release();
  post.mockRejectedValue(new Error("no service"));
  logLists("KEPT");
  store.dispatch(forceUploadLogs());
  await vi.waitFor(() => expect(signatures()).toContain("logError"));
  post.mockReset().mockResolvedValue({ data: {}, status: 200, statusText: "", headers: {} });
  store.dispatch(forceUploadLogs());
  await vi.waitFor(() => expect(finished).toHaveBeenCalledOnce());
  expect(events()).toContain("KEPT");
  expect(events()).not.toContain("LOST");
  expect(await files.list("logs")).toEqual([]);
  task.cancel();
});

test("the configuration is told at the start, when it changes, and once a day", async () => {
  const told = () => signatures().filter((signature) => signature === "Config").length;
  const before = told();
  const task = store.runTask(logTasks);
  await wait(10);
  expect(told()).toBe(before);
  setContextInfo({ deviceId: "device", graphQLToken: "token" });
  await wait(10);
  expect(told()).toBe(before + 1);
  await wait(60);
  await wait(60);
  expect([told(), signatures().filter((signature) => signature === "Startup").length]).toEqual([
    before + 1,
    1,
  ]);
  skarvSetStringForKey("/lists", "SideMenuPath");
  await wait(60);
  expect(told()).toBe(before + 2);
  time.set(time.now() + 90_000 * SECOND);
  await wait(60);
  expect(told()).toBe(before + 3);
  task.cancel();
});

test("what was logged is written before the application can be ended in the background", async () => {
  const task = store.runTask(logTasks);
  // An upload that the test before has begun would take the file away.
  post.mockRejectedValue(new Error("offline"));
  logLists("LAST_WORDS");
  testAppState.set("background");
  await vi.waitFor(async () => {
    const [name] = await files.list("logs");
    expect(await files.readText(`logs/${name}`)).toContain("LAST_WORDS");
  });
  testAppState.set("active");
  task.cancel();
});

test("logs are made when somebody wants them; attributes are texts", () => {
  expect([getSkarv("nothing"), getSkarv("lists")?.metricsLog?.name]).toEqual([undefined, "listsMetrics"]);
  expect(getSkarv("something", true)).toBe(getSkarv("something"));
  expect(() => skarvSetStringForKey(7 as never, "key")).toThrow("Invalid value to skarvSetStringForKey");
  expect(() => skarvSetStringForKey("value", 7 as never)).toThrow("Invalid key to skarvSetStringForKey");
});
