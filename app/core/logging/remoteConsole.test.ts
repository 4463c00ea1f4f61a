import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { keyValue } from "../../platform/keyValue";
import { secureStore } from "../../platform/secureStore";
import { MORNING, stopClock } from "../../testing/clock";
import { startConsole } from "../../testing/remoteConsole.node";
import { STORAGE_KEY } from "../storageKeys";
import { forgetRemoteConsole, readRemoteConsoleConfig, saveRemoteConsoleConfig } from "./remoteConsoleConfig";
import { RemoteConsoleManager } from "./RemoteConsoleManager";

const { REMOTE_CONSOLE_CONFIG } = STORAGE_KEY;
const { init, disconnect, isConnected, getConnectionInfo, log, warn, error, logNew } = RemoteConsoleManager;

beforeEach(() => keyValue.clear());
afterEach(disconnect);

it("whoever tells something where nobody has a console notices nothing", () => {
  for (const tell of [log, warn, error]) tell("hello");
  logNew({ args: ["hello"] });
  disconnect();
  expect(getConnectionInfo()).toEqual({ host: "", port: 0, isConnected: false });
});

it("the console hears everything in order, each in its form", async () => {
  stopClock();
  const { host, port, heard } = await startConsole();
  expect(await init(host, port)).toBe(true);
  const endless: Record<string, unknown> = {};
  endless["self"] = endless;
  log(endless);
  log({ size: 2 });
  warn("careful");
  error(Object.assign(new Error("no answer"), { headers: { token: "secret" }, stack: undefined }));
  logNew({ args: ["a", 1] });
  logNew({ tags: ["printer"], args: [], level: "warn" });
  await vi.waitFor(() => expect(heard).toHaveLength(5));
  expect(heard).toEqual([
    ["log", { size: 2 }],
    ["warn", "careful"],
    ["error", { name: "Error", message: "no answer" }],
    ["log", { level: "log", ts: MORNING, args: ["a", 1] }],
    ["log", { level: "warn", ts: MORNING, tags: ["printer"], args: [] }],
  ]);
});

it("nothing is kept for a console that is away", async () => {
  const first = await startConsole();
  await init(first.host, first.port);
  await first.close();
  await vi.waitFor(() => expect(isConnected()).toBe(false));
  for (let count = 0; count < 1000; count++) log(count);
  const second = await startConsole(first.port);
  await vi.waitFor(() => expect(isConnected()).toBe(true));
  log("back");
  await vi.waitFor(() => expect(second.heard).toEqual([["log", "back"]]));
});

it("the last call counts", async () => {
  const [first, second] = [await startConsole(), await startConsole()];
  const waiting = init(first.host, first.port);
  expect(await init(second.host, second.port, " ")).toBe(true);
  expect(await waiting).toBe(false);
  await init(second.host, second.port, "s3cret");
  expect(first.queries).toEqual([]);
  expect(second.queries.map(({ token }) => token)).toEqual([undefined, "s3cret"]);
  disconnect();
  expect(getConnectionInfo()).toEqual({ host: second.host, port: second.port, isConnected: false });
});

it("the token lies with the secrets, also one that an older version has left in the record", async () => {
  const config = { host: "http://console", port: 3000, connectOnStartup: true };
  await keyValue.set(REMOTE_CONSOLE_CONFIG, JSON.stringify({ ...config, token: "old" }));
  for (let start = 0; start < 2; start++) {
    expect(await readRemoteConsoleConfig()).toEqual({ ...config, token: "old" });
    expect(JSON.parse((await keyValue.get(REMOTE_CONSOLE_CONFIG)) ?? "")).toEqual(config);
  }
  await saveRemoteConsoleConfig({ ...config, token: "new" });
  expect((await readRemoteConsoleConfig())?.token).toBe("new");
  expect(await secureStore.getAll({ keychainService: "KevraKeychain" })).toEqual([[]]);
  await forgetRemoteConsole();
  expect(await readRemoteConsoleConfig()).toBeNull();
  await keyValue.set(REMOTE_CONSOLE_CONFIG, "{");
  expect(await readRemoteConsoleConfig()).toBeNull();
});
