import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { uploadLogsAsync } from ".";
import { entrance, type RunningServer, startServer } from "../../../server";
import { logFile } from "../../../server/logs";
import { personalAuth } from "../../auth/accountSignIn";
import { createLogin } from "../../auth/login/loginFlow";
import { readPerson } from "../../auth/readPerson";
import { toGlobalId } from "../../core/globalId";
import { recentEntries } from "../../core/logging";
import { takeAction } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { ItemType } from "../../database/entities";
import { updateItemResults } from "../../listEngine/answers/updateItemResults";
import { setDataFolder } from "../../platform/dataFolder.node";
import { createHistory } from "../../router";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { locationModules } from "../../shell/store/areaTasks";
import { configureStore } from "../../shell/store/configureStore";
import {
  DeviceMode,
  downloadApprove,
  selectDeviceAuthState,
  selectDeviceConfiguration,
} from "../../state/auth/deviceAuth";
import { selectPersonalToken, userLogin, userLogout } from "../../state/auth/personAuth";
import { selectStartupStep, startup } from "../../state/startup";
import { syncManual, syncUpDone } from "../../state/syncInfo";
import { Secrets } from "../../testing/secrets";
import { saveLogs } from "./logFiles";

// Keeps entries off the console, since only the log is examined.
vi.mock("../../core/logging/isDev", () => ({ isDev: () => false }));

const port = await vi.hoisted(async () => (await import("../../testing/serverPort.node")).takeServerPort());

let folder: string;
let server: RunningServer;
const secrets = new Secrets();

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), "kevra-logs-"));
  setDataFolder(join(folder, "device"));
  server = await startServer({ dataDir: join(folder, "server"), port });
  const send = globalThis.fetch;
  vi.stubGlobal("fetch", async (url: string, request: RequestInit = {}) => {
    secrets.note(request.headers, request.body);
    const answer = await send(url, request);
    secrets.note(answer.headers, await answer.clone().text());
    return answer;
  });
});
afterAll(async () => {
  await server.close();
  vi.unstubAllGlobals();
  rmSync(folder, { recursive: true });
});

test("a day of work, with all that can fail, leaves no secret in the log", async () => {
  const history = createHistory();
  const store = configureStore(history);
  const state = () => store.getState();
  const [chef] = entrance.people;
  const { email, password } = entrance.accounts.manager;

  // Sets the device up, after a wrong code and a wrong password.
  store.dispatch(startup());
  await vi.waitFor(() => expect(history.location.pathname).toBe(SETUP_ROUTES.INTRODUCTION));
  await personalAuth(email, "wrong password");
  await personalAuth(email, password);
  store.dispatch(selectDeviceConfiguration(DeviceMode.Shared, "NOWHERE"));
  await vi.waitFor(() => expect(history.location.pathname).toBe(SETUP_ROUTES.QR_CODE_INVALID));
  store.dispatch(selectDeviceConfiguration(DeviceMode.Shared, "HARBOR"));
  await vi.waitFor(() => expect(history.location.pathname).toBe(SETUP_ROUTES.INITIAL_DOWNLOAD));
  store.dispatch(downloadApprove());
  await vi.waitFor(() => expect(selectStartupStep(state())).toBe("STARTUP_COMPLETE"));
  const unload = store.addModules(locationModules);

  // Signs in with a PIN.
  const rows = await dbManager.runReadQuery("SELECT id, pin FROM Person WHERE pin = ?", [chef?.pin ?? null]);
  const id = toGlobalId("Person", String(rows[0]?.id));
  const login = createLogin({
    isSignedIn: () => false,
    signOut: () => {},
    signIn: (person, timeoutSeconds) => store.dispatch(userLogin(person, timeoutSeconds)),
    choosePerson: async () => ({ person: { ...(await readPerson(id)), id, pin: chef?.pin } }),
    askForLanguage: async () => {},
    showAnnouncements: async () => {},
  });
  await login();
  await vi.waitFor(() => expect(selectPersonalToken(state())).toBeTruthy());

  // Saves answers, runs a failing batch that contains a PIN, and synchronises with a server that fails at first.
  const [item] = await dbManager.runReadQuery(
    `SELECT ItemResult.id FROM ItemResult JOIN ItemTemplate ON ItemTemplate.id = itemTemplateId
      JOIN ListInstance ON ListInstance.id = listInstanceId
      WHERE ItemTemplate.type = ${ItemType.Checkmark} AND ListInstance.completionTime IS NULL LIMIT 1`,
  );
  const { write } = dbManager.connections;
  const itemResultId = toGlobalId("ItemResult", String(item?.id));
  await updateItemResults(
    { itemResults: [{ itemResultId, resultDouble: 1 }] },
    { personId: String(rows[0]?.id) },
    write,
  );
  await expect(
    write.executeSql([["INSERT INTO Person (id, pin, nothing) VALUES (?, ?, 1)", ["x", chef?.pin ?? null]]]),
  ).rejects.toThrow("nothing");
  server.faults.add({ kind: "fail", status: 500, path: "/api/sync", times: 2 });
  for (let pass = 0; pass < 2; pass += 1) {
    const done = takeAction(syncUpDone);
    store.dispatch(syncManual({ shouldSyncDown: false }));
    await done;
  }
  store.dispatch(userLogout(true));

  const { deviceKey } = selectDeviceAuthState(state());
  for (const secret of [deviceKey, password, "wrong password"]) expect(secrets.has(secret ?? "")).toBe(true);
  await saveLogs();
  await uploadLogsAsync();
  unload();
  const received = readFileSync(logFile(join(folder, "server")), "utf8");
  expect(received).toContain("PIN_LOGIN_END");
  expect(received).toContain("QUICK_CONNECTION_SQL_FAILED");
  const all = received + JSON.stringify(recentEntries());
  secrets.add(chef?.pin ?? "");
  expect(secrets.findIn(all)).toEqual([]);
});
