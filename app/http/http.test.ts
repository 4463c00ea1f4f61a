/*
 * Checks the HTTP clients down to the arguments of `fetch`, which is replaced by a mock. The
 * clients take the domain and the device's ids from a small Redux store, so a test changes the
 * connection by dispatching to it, and each test starts from the same device "D" with the key
 * "KEY". Time is driven by hand, which lets timeouts pass at once and shows whether an answer has
 * moved the clock. The last test needs none of this and compares addresses only.
 */
import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { beforeEach, expect, test, vi } from "vitest";
import {
  apiClient,
  AuthHttpClient,
  DeviceHttpClient,
  getAuthUrl,
  getGraphQLApiUrl,
  getSocketSyncUrl,
  onUnsupportedAppVersion,
  SyncHttpClient,
} from ".";
import { defaultTimeout, domain, regionDomain, stageAuthDomain, stageDomain } from "../core/constants";
import { recentEntries } from "../core/logging";
import { connectStore } from "../core/store/bridge";
import { getTime } from "../core/time/serverTime";
import { deviceAuthReducer, deviceAuthResponse } from "../state/auth/deviceAuth";
import { answerInParts } from "../testing/answerInParts";
import { driveClock } from "../testing/clock";

const fetch = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
// The imports run before this line, so the stub works only as long as the client looks up `fetch`
// at the time of a request.
vi.stubGlobal("fetch", fetch);

const json = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status });
/**
 * Reads the latest request only. It needs a JSON body, since `JSON.parse` throws on undefined, so
 * it doesn't suit a GET.
 */
const sent = () => {
  const [url, init] = fetch.mock.lastCall ?? [];
  return { url, body: JSON.parse(init?.body as string) as unknown, headers: init?.headers };
};
const store = configureStore({ reducer: combineReducers({ deviceAuth: deviceAuthReducer }) });
// The bridge also wants `onAction`, which a plain Redux store lacks. This one ignores its listener
// and returns an empty function for unsubscribing.
connectStore({ ...store, onAction: () => () => {} });

const time = driveClock(1_000);
beforeEach(() => {
  fetch.mockReset();
  // Makes a new response for each call, because a body can be read only once.
  fetch.mockImplementation(async () => json({ statusCode: 200 }));
  // The store outlives a test, so this also undoes a custom domain that an earlier test has set.
  store.dispatch(deviceAuthResponse({ deviceId: "D", deviceKey: "KEY", customDomain: null }));
});

const identity = { version: expect.any(String), appType: expect.any(String) };
/**
 * `uniqId` repeats the device id under another name, as `deviceCredentials` asks.
 */
const device = { ...identity, deviceId: "D", deviceKey: "KEY", uniqId: "D" };

test.each([
  [
    "syncUp",
    () => SyncHttpClient.syncUp(5, ["A"], []),
    "/api/syncUp",
    { ...device, lastSync: 5, tables: ["A"], changedRecords: [] },
  ],
  [
    "syncDown",
    () => SyncHttpClient.syncDown(5, ["A"]),
    "/api/syncDown",
    { ...device, lastSync: 5, tables: ["A"] },
  ],
  [
    "syncDownInitial",
    () => SyncHttpClient.syncDownInitial(0, ["A"], 1, 500, null),
    "/api/syncDownInitial",
    { ...device, timestamp: 0, tables: ["A"], pageNumber: 1, pageSize: 500, daysToSyncBack: null },
  ],
  [
    "confirmSync",
    () => SyncHttpClient.confirmSync(7),
    "/api/syncConfirm",
    { ...identity, deviceId: "D", deviceKey: "KEY", syncTime: 7 },
  ],
  [
    "login",
    () => AuthHttpClient.login(),
    "/v1/device",
    { appId: expect.any(String), deviceId: "D", password: "KEY" },
  ],
  [
    "login with a key",
    () => AuthHttpClient.login("NEW"),
    "/v1/device",
    { appId: expect.any(String), deviceId: "D", password: "NEW" },
  ],
  ["status", () => DeviceHttpClient.status({ type: "x" }), "/api/deviceStatus", { type: "x" }],
])("%s sends its body to its address", async (_, call, path, body) => {
  await call();
  expect(sent()).toMatchObject({ url: domain + path, headers: { log_tags: "ua" } });
  // Compares the whole body, so an extra field fails too: `confirmSync` must not send `uniqId`,
  // and `status` adds nothing to what the caller gave. For "login with a key", the caller's "NEW"
  // replaces the injected "KEY", because `data` is spread last.
  expect(sent().body).toEqual(body);
});

test("a location's own domain is used", async () => {
  store.dispatch(deviceAuthResponse({ customDomain: "https://kitchen.example" }));
  await SyncHttpClient.syncDown(0, []);
  expect(sent().url).toBe("https://kitchen.example/api/syncDown");
});

test("a server that never answers: the request ends, and the log names no key", async () => {
  fetch.mockImplementation(
    (_url, { signal }) =>
      new Promise((_resolve, reject) =>
        signal?.addEventListener("abort", () => reject(signal.reason as Error)),
      ),
  );
  // The catch is attached before the clock moves, so the rejection becomes a value to compare and
  // is never left unhandled.
  const login = AuthHttpClient.login("SECRET").catch((error: unknown) => error);
  await time.advance(defaultTimeout);
  expect(await login).toMatchObject({ message: "Request timed out", response: undefined });
  const log = JSON.stringify(recentEntries());
  expect(log).toContain("NETWORK_REQUEST_TIMEOUT");
  expect(log).not.toContain("SECRET");
  // No timer may be left once the request has ended.
  expect(time.pending).toBe(0);
});

// The limit applies to each pause and not to the whole answer. With `defaultTimeout - 1` the three
// pauses together take far longer than the limit, yet the answer arrives; one more millisecond per
// pause ends the request.
test.each([
  [defaultTimeout - 1, "everything"],
  [defaultTimeout, "Request timed out"],
])("an answer of which a part comes every %i ms: %s", async (pause, outcome) => {
  async function* send() {
    // Joined, the parts are {"data":"everything"}. The cuts fall inside the JSON, so no part could
    // be parsed alone.
    for (const part of ['{"data":', '"every', 'thing"}']) {
      await time.advance(pause);
      yield new TextEncoder().encode(part);
    }
  }
  fetch.mockImplementation(async (_url, { signal }) => answerInParts(send(), signal));
  // Both outcomes become a text, so that one comparison serves both rows.
  const answer = SyncHttpClient.syncDown(5, []).then(
    ({ data }) => data.data,
    (error: Error) => error.message,
  );
  expect(await answer).toBe(outcome);
});

test("failures say whether an answer came", async () => {
  fetch.mockRejectedValueOnce(new TypeError("Failed to fetch"));
  await expect(apiClient.get("/x?key=PRESIGNED")).rejects.toMatchObject({
    message: "Network Error",
    response: undefined,
  });
  fetch.mockResolvedValueOnce(json({ reason: "full" }, 503));
  await expect(apiClient.get("/x")).rejects.toMatchObject({
    response: { status: 503, data: { reason: "full" } },
  });
  // The failure is logged with its address cut at the "?", so "/x" remains and the key doesn't.
  expect(JSON.stringify(recentEntries())).not.toContain("PRESIGNED");
});

/**
 * Both come with status 200. The first isn't JSON; the second is an object, but without a field
 * that a sync answer has.
 */
const GUEST_PAGES = ["<html>Welcome</html>", '{"message":"Please sign in"}'];

test.each(GUEST_PAGES)("%s is no answer without changes", async (page) => {
  fetch.mockResolvedValueOnce(new Response(page));
  await expect(SyncHttpClient.syncDown(0, [])).rejects.toThrow("The server's answer could not be read");
});

// The page with "error" is the hard case: it may pass for an answer, but without a `statusCode`
// its date must not be used.
test.each([...GUEST_PAGES, '{"error":"Please sign in"}'])("%s does not set the clock", async (page) => {
  const headers = { date: "Wed, 01 Apr 2015 12:00:00 GMT" };
  fetch.mockImplementation(async () => new Response(page, { headers }));
  // Covers an endpoint that checks its answer, one that accepts any, and a call that goes past
  // `request` altogether.
  const asked = [SyncHttpClient.syncDown(0, []), AuthHttpClient.login(), apiClient.get("/x")];
  // Some of these requests reject, which `Promise.all` would turn into a failed test.
  await Promise.allSettled(asked);
  // Equal times mean that no offset was taken over from the date of 2015.
  expect(getTime()).toBe(time.now());
});

test("a caller can cancel", async () => {
  fetch.mockImplementation(async (_url, { signal }) => (signal?.throwIfAborted(), json({})));
  // The signal is aborted before the call, so the mock throws the signal's reason and the client
  // has to turn it into its own message.
  await expect(apiClient.get("/x", { signal: AbortSignal.abort() })).rejects.toThrow("Request cancelled");
});

// The code 470 counts in the body's `statusCode`, in the first error's message or as the HTTP
// status. "4700" doesn't count, although it contains 470. In the last row `statusCode` 471 is
// present, so the message "470" isn't looked at.
test.each([
  [json({ statusCode: 470 }), 1],
  [json({ errors: [{ message: "Error 470: too old" }] }), 1],
  [json({}, 470), 1],
  [json({ errors: [{ message: "4700" }] }), 0],
  [json({ errors: [] }), 0],
  [json({ statusCode: 471, errors: [{ message: "470" }] }), 0],
])("an outdated application is told so (%#)", async (response, times) => {
  const show = vi.fn();
  onUnsupportedAppVersion(show);
  fetch.mockResolvedValueOnce(response);
  // A row with a failing HTTP status may reject; only the calls of `show` matter here.
  await apiClient.get("/x").catch(() => {});
  expect(show).toHaveBeenCalledTimes(times);
});

test("addresses follow from the domain", () => {
  expect(getAuthUrl(domain)).toBe(`${domain}/v1/device`);
  expect(getAuthUrl(regionDomain)).toBe(`${regionDomain}/v1/device`);
  expect(getAuthUrl(stageDomain)).toBe(`${stageAuthDomain}/v1/device`);
  // A local address loses its own port and its closing slash: 8080 becomes 4300.
  expect(getAuthUrl("http://10.0.0.5:8080/")).toBe("http://10.0.0.5:4300/v1/device");
  expect(getGraphQLApiUrl("http://10.0.0.5")).toBe("http://10.0.0.5:4300/graphql");
  expect(getSocketSyncUrl(null)).toBe(domain);
  expect(getSocketSyncUrl(regionDomain)).toBe("ws://localhost:4300");
});
