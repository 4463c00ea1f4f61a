import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { getIdleSeconds, noteActivity } from "../core/application/activity";
import { getContextInfo } from "../core/context";
import { toGlobalId } from "../core/globalId";
import { testAppState } from "../platform/appState/index.node";
import { cookies } from "../platform/cookies";
import { rootReducers } from "../shell/store/rootReducers";
import { appStateWatcher } from "../shell/watchers/appState";
import { deviceAuthResponse } from "../state/auth/deviceAuth";
import { resetTimer, userLogin, userLogout } from "../state/auth/personAuth";
import { syncManual, updateSyncItem } from "../state/syncInfo";
import { driveClock } from "../testing/clock";
import { openStore } from "../testing/store";
import { fetchLocationNames } from "./Locations";
import { authSaga, fetchPersonalTokenForPersonalMode } from "./tasks/session";

const amy = { id: toGlobalId("Person", "amy"), firstName: "Amy", isCompanyAdmin: true };
const bob = { id: toGlobalId("Person", "bob"), firstName: "Bob" };

const tokenWith = (claims: { readonly exp?: number }) => `.${btoa(JSON.stringify(claims))}.`;

type Answer = (token: string | null) => void;
let requests: { readonly personId?: string; readonly token: string | null; readonly answer: Answer }[];
const clock = driveClock();
let store: ReturnType<typeof openStore>;

beforeEach(() => {
  requests = [];
  vi.stubGlobal("fetch", (_url: string, { body, headers }: { body: string; headers: HeadersInit }) => {
    const { personId } = JSON.parse(body) as { personId?: string };
    const token = new Headers(headers).get("kevra_auth_token");
    return new Promise<Response>((resolve) => {
      const answer: Answer = (token) =>
        resolve(new Response("{}", token ? { headers: { kevra_auth_token: token } } : { status: 500 }));
      requests.push({ personId, token, answer });
    });
  });
  store = openStore(rootReducers);
  store.dispatch(deviceAuthResponse({ deviceKey: "key", authKeyId: "id", graphQLToken: tokenWith({}) }));
  store.runTask(authSaga);
});
afterEach(() => {
  vi.unstubAllGlobals();
});

test("a person is signed in at once, and gets a token as soon as there is a network", async () => {
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  store.dispatch(userLogin(amy, 600));
  expect(store.state.personAuth).toMatchObject({
    person: amy,
    loginTimeout: 600,
    permissions: ["EDIT_PERSON"],
  });
  expect(getContextInfo().personId).toBe(amy.id);
  await clock.advance(60_000);
  expect(requests).toEqual([]);

  store.dispatch(updateSyncItem("connectivityStatus", "cellular"));
  await clock.advance(0);
  expect(store.state.personAuth.fetchingToken).toBe(true);
  requests[0]?.answer("amy's token");
  await clock.advance(0);
  expect(store.state.personAuth).toMatchObject({ graphQLToken: "amy's token", fetchingToken: false });
});

test("what people do without touching the screen keeps them signed in too", async () => {
  noteActivity();
  await clock.advance(60_000);
  expect(getIdleSeconds()).toBe(60);
  store.dispatch(resetTimer());
  expect(getIdleSeconds()).toBe(0);
});

const refuseRound = async () => {
  for (let tries = 0; tries < 3; tries += 1) {
    await clock.advance(0);
    requests.at(-1)?.answer(null);
  }
  await clock.advance(0);
};

test("three tries, a pause, three tries, and ever longer pauses up to a minute", async () => {
  store.dispatch(userLogin(amy));
  for (const [round, seconds] of [1, 2, 4, 8, 16, 32, 60, 60].entries()) {
    await refuseRound();
    const sent = 3 * (round + 1);
    await clock.advance(seconds * 1000 - 1);
    expect(requests).toHaveLength(sent);
    await clock.advance(1);
    expect(requests).toHaveLength(sent + 1);
  }
});

test.each<[string, () => unknown]>([
  ["comes back to the application", () => testAppState.set("active")],
  ["asks for a sync", () => store.dispatch(syncManual())],
  ["opens what only the server knows", () => fetchLocationNames(["harbor"]).catch(() => {})],
])("a token that was refused is asked for again as soon as somebody %s", async (_, act) => {
  store.runTask(appStateWatcher);
  store.dispatch(userLogin(amy));
  await refuseRound();
  void act();
  await clock.advance(0);
  expect(requests).toHaveLength(4);
});

test("the first to sign in after a night brings the device a new token, and gets one with that", async () => {
  store.dispatch(deviceAuthResponse({ graphQLToken: tokenWith({ exp: 1 }) }));
  store.dispatch(userLogin(amy));
  await clock.advance(0);
  requests[0]?.answer("new device token");
  await clock.advance(0);
  expect(requests).toMatchObject([{ token: null }, { personId: "amy", token: "new device token" }]);
});

test("a sign-out that cannot clear the cookies is a sign-out all the same", async () => {
  vi.spyOn(cookies, "clear").mockRejectedValueOnce(new Error("no such store"));
  store.dispatch(userLogin(amy));
  store.dispatch(userLogout());
  await clock.advance(0);
  store.dispatch(userLogin(bob));
  expect(store.state.personAuth.person).toEqual(bob);
  await clock.advance(0);
});

test("the token of somebody who left never reaches the next person", async () => {
  store.dispatch(userLogin(amy));
  store.dispatch(userLogin(bob));
  expect(store.state.personAuth.person).toEqual(amy);
  await clock.advance(0);

  store.dispatch(userLogout());
  expect(store.state.personAuth.person).toEqual({});
  expect(getContextInfo().personId).toBeNull();
  store.dispatch(userLogin(bob));
  await clock.advance(0);
  requests[0]?.answer("amy's token");
  await clock.advance(2000);
  expect(store.state.personAuth).toMatchObject({ person: bob, graphQLToken: null });
  expect(requests.map(({ personId }) => personId)).toEqual(["amy", "bob"]);
});

test("the owner of a device that can store nothing has a token all the same", async () => {
  store.runTask(() => fetchPersonalTokenForPersonalMode("amy"));
  await clock.advance(0);
  requests[0]?.answer("amy's token");
  await clock.advance(0);
  expect(store.state.personAuth.graphQLToken).toBe("amy's token");
});
