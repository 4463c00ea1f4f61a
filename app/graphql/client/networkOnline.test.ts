/*
 * Sends operations through the online network function with a faked fetch and a store made of the
 * two auth reducers, and checks whose token a request carries, who receives a token that an answer
 * brings, and which answers count as failures. Each test starts with a new store that holds the
 * device's shared token and nobody signed in. Dispatching to this store doesn't reach the
 * listeners for actions, so a test that depends on them has to pass the action on itself, after
 * the state has changed.
 */
import { combineReducers, configureStore } from "@reduxjs/toolkit";
import type { Action } from "redux";
import type { RequestParameters } from "relay-runtime";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { connectStore } from "../../core/store/bridge";
import { deviceAuthReducer, deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import {
  personAuthReducer,
  startFetchingGraphQLToken,
  updatePersonalGraphQLToken,
  userLoginDone,
  userLogoutDone,
} from "../../state/auth/personAuth";
import { stopClock } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { fetchQueryOnlineFunction } from "./networkOnline";
import { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";

/**
 * Hoisted because vi.mock is moved above the imports, and its factory needs the function to exist
 * by then.
 */
const { updateGraphQLToken, fetch } = vi.hoisted(() => ({ updateGraphQLToken: vi.fn(), fetch: vi.fn() }));
vi.mock("../../credentials/tokens", () => ({ updateGraphQLToken, refreshGraphQLCredentials: vi.fn() }));
vi.stubGlobal("fetch", fetch);

const createStore = () =>
  configureStore({
    reducer: combineReducers({ deviceAuth: deviceAuthReducer, personAuth: personAuthReducer }),
  });
let store: ReturnType<typeof createStore>;
const listeners = new Set<(action: Action) => void>();
beforeEach(() => {
  vi.clearAllMocks();
  store = createStore();
  listeners.clear();
  // The store of the toolkit has no such method. This one only collects the listeners, which also
  // lets a test see whether somebody is waiting.
  const onAction = (listener: (action: Action) => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  connectStore({ ...store, onAction });
  store.dispatch(deviceAuthResponse({ companyId: "C", graphQLToken: "shared" }));
});

/**
 * Signing in takes two steps, first the person and then their token. Tests about the time between
 * the two dispatch them one by one.
 */
const signIn = (id: string, token: string) => {
  store.dispatch(userLoginDone({ id, firstName: id, lastName: "" }));
  store.dispatch(updatePersonalGraphQLToken(token));
};
const personalToken = () => store.getState().personAuth.graphQLToken;

const operation: RequestParameters = {
  name: "Sensors_online_Query",
  text: "query Sensors_online_Query { node(id: 1) { id } }",
  operationKind: "query",
  id: null,
  cacheID: "",
  metadata: {},
};
/**
 * Names no person in its metadata, unlike `send` below, so it goes out for whoever the store
 * knows.
 */
const ask = () => fetchQueryOnlineFunction(operation, {}, {});
const answer = (body: unknown, { status = 200, token = "" } = {}) =>
  new Response(typeof body === "string" ? body : JSON.stringify(body), {
    status,
    headers: token ? { kevra_auth_token: token } : {},
  });
const sentToken = () => fetch.mock.lastCall?.[1].headers.kevra_auth_token;

test("on a shared device a new token belongs to the person who asked", async () => {
  signIn("Ana", "ana-1");
  fetch.mockResolvedValueOnce(answer({ data: {} }, { token: "ana-2" }));
  await ask();
  expect(sentToken()).toBe("ana-1");
  expect(personalToken()).toBe("ana-2");
  expect(updateGraphQLToken).not.toHaveBeenCalled();
});

test("a question of somebody whose token is on its way waits for it", async () => {
  store.dispatch(startFetchingGraphQLToken());
  fetch.mockResolvedValueOnce(answer({ data: {} }));
  const asked = ask();
  // A listener shows that the question is waiting. Only then may the token come, or the test would
  // not cover the wait.
  await vi.waitFor(() => expect(listeners.size).toBe(1));
  signIn("Ana", "ana-1");
  // Signing in has changed the state, but the waiting question hears of it only through its
  // listener.
  for (const listener of listeners) listener(updatePersonalGraphQLToken("ana-1"));
  await asked;
  expect(sentToken()).toBe("ana-1");
});

test("what was answered without its person's token is asked again when that comes, but for nobody else", async () => {
  const clock = stopClock();
  const dispatch = async (action: Action) => {
    // The state changes first, so that a listener finds the new one. Advancing by nothing lets run
    // what is due at once.
    store.dispatch(action);
    for (const listener of listeners) listener(action);
    await clock.advance(0);
  };
  const askAgain = vi.fn();
  onTestFinished(SyncSubscriptionRegistry.subscribe(operation.name, () => [], askAgain, true));
  onTestFinished(
    SyncSubscriptionRegistry.subscribe("Other_online_Query", () => [], expect.unreachable, true),
  );
  // Makes a new response for each call, since the body of one can be read only once.
  fetch.mockImplementation(async () => answer({ data: {} }));

  await dispatch(userLoginDone({ id: "Ana", firstName: "Ana", lastName: "" }));
  await ask();
  await ask();
  // A null token is no token, so it must not set off the question. Ana then leaves, and the token
  // that comes next is Bob's: what she had asked isn't asked again for him.
  await dispatch(updatePersonalGraphQLToken(null));
  await dispatch(userLogoutDone());
  await dispatch(userLoginDone({ id: "Bob", firstName: "Bob", lastName: "" }));
  await dispatch(updatePersonalGraphQLToken("bob-1"));
  expect(askAgain).not.toHaveBeenCalled();

  await dispatch(userLogoutDone());
  await dispatch(userLoginDone({ id: "Ana", firstName: "Ana", lastName: "" }));
  await ask();
  await ask();
  await dispatch(updatePersonalGraphQLToken("ana-1"));
  // Two questions without a token lead to one call, not two. The question after it went with
  // "ana-1", so the change to "ana-2" gives no reason for another.
  expect(askAgain).toHaveBeenCalledOnce();
  await ask();
  await dispatch(updatePersonalGraphQLToken("ana-2"));
  expect(askAgain).toHaveBeenCalledOnce();
});

test.each([
  ["nobody", null, null],
  ["the next person", "Bob", "bob-1"],
])("a late answer gives %s no rights of the person who left", async (_, next, expected) => {
  const late = deferred<Response>();
  fetch.mockReturnValueOnce(late.promise);
  signIn("Ana", "ana-1");
  const asked = ask();
  // The request has to leave while Ana is signed in. Her new token then comes after she has left,
  // and must reach neither an empty seat nor Bob, who keeps "bob-1".
  await vi.waitFor(() => expect(fetch).toHaveBeenCalled());
  store.dispatch(userLogoutDone());
  if (next) signIn(next, "bob-1");
  late.resolve(answer({ data: {} }, { token: "ana-2" }));
  await asked;
  expect(personalToken()).toBe(expected);
});

const send = () =>
  fetchQueryOnlineFunction(
    { ...operation, operationKind: "mutation" },
    {},
    { metadata: { personId: "Ana" } },
  );

test("what somebody wants written is not sent in the name of the device, whose token may come sooner", async () => {
  const clock = stopClock();
  store.dispatch(userLoginDone({ id: "Ana", firstName: "Ana", lastName: "" }));
  store.dispatch(startFetchingGraphQLToken());
  // The expectation is attached before the clock moves, so the rejection is already handled when
  // it comes. The device's token is there all along, yet nothing may be sent with it.
  const sent = expect(send()).rejects.toThrow("no token yet");
  await clock.until(sent);
  expect(fetch).not.toHaveBeenCalled();
});

test("what somebody wants written leaves before anything else is done, such as signing them out", async () => {
  // A task given to this scheduler never runs. If the write waited for one, the test would hang
  // until its time is up.
  vi.stubGlobal("scheduler", { postTask: () => new Promise(() => {}) });
  onTestFinished(() => void vi.stubGlobal("scheduler", undefined));
  signIn("Ana", "ana-1");
  fetch.mockResolvedValueOnce(answer({ data: {} }));
  await send();
  expect(sentToken()).toBe("ana-1");
});

test("what somebody wants written is not sent in the name of the next person", async () => {
  signIn("Ana", "ana-1");
  fetch.mockResolvedValue(answer({ data: {} }));
  await send();
  store.dispatch(userLogoutDone());
  signIn("Bob", "bob-1");
  await expect(send()).rejects.toThrow("signed out");
  // The one call is Ana's own write. The second is rejected before it reaches the network,
  // although Bob has a valid token by then.
  expect(fetch).toHaveBeenCalledOnce();
});

test("without a person the device's token goes, and is never replaced", async () => {
  fetch.mockResolvedValueOnce(answer({ data: {} }, { token: "new" }));
  await ask();
  // The answer brings "new", but with nobody signed in neither the person's token nor the device's
  // takes it over.
  expect(sentToken()).toBe("shared");
  expect(personalToken()).toBeNull();
  expect(store.getState().deviceAuth.graphQLToken).toBe("shared");
});

test("on a personal device the new token is stored, and an answer stays good when that fails", async () => {
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal, userId: "ana" }));
  signIn("Ana", "ana-1");
  // Storing the token fails here, and the answer must still come through unchanged. On the shared
  // device of the first test nothing is stored this way at all.
  updateGraphQLToken.mockRejectedValueOnce(new Error("disk full"));
  fetch.mockResolvedValueOnce(answer({ data: { node: null } }, { token: "ana-2" }));
  await expect(ask()).resolves.toEqual({ data: { node: null } });
  expect(updateGraphQLToken).toHaveBeenCalledWith("ana-2", true);
});

test("a query that the server refuses to this person fails with the bare text", async () => {
  fetch.mockResolvedValueOnce(answer({ data: { node: null }, errors: [{ message: "UNAUTHORIZED" }] }));
  // The rejection is the string itself and not an Error, so it is compared with toBe.
  await expect(ask()).rejects.toBe("UNAUTHORIZED");
});

// Errors in GraphQL form resolve, whatever the status. In the last case the only field asked for
// is null, and the answer keeps the errors without the data.
test.each([
  [
    "GraphQL errors with status 200",
    answer({ errors: [{ message: "no" }] }),
    { errors: [{ message: "no" }] },
  ],
  [
    "GraphQL errors with status 500",
    answer({ errors: [{ message: "no" }] }, { status: 500 }),
    { errors: [{ message: "no" }] },
  ],
  [
    "The errors of all that was asked",
    answer({ data: { node: null }, errors: [{ message: "no" }] }),
    { errors: [{ message: "no" }] },
  ],
])("%s are the answer", async (_, response, expected) => {
  fetch.mockResolvedValueOnce(response);
  await expect(ask()).resolves.toEqual(expected);
});

// Status 200 doesn't make a page an answer: text that can't be parsed becomes the message of the
// error. JSON with neither data nor errors gets a message with the status code instead.
test.each([
  ["a gateway's error page", answer("Bad gateway", { status: 502 }), "Bad gateway"],
  ["a guest network's sign-in page", answer("<html>Welcome</html>"), "<html>Welcome</html>"],
  [
    "JSON that is no GraphQL answer",
    answer({ message: "gone" }, { status: 410 }),
    "No GraphQL answer, status code 410",
  ],
])("%s fails with its text", async (_, response, message) => {
  fetch.mockResolvedValueOnce(response);
  await expect(ask()).rejects.toThrow(message);
});
