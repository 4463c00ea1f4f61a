import { combineReducers, configureStore } from "@reduxjs/toolkit";
import type { ReactNode } from "react";
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { Provider } from "react-redux";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { OwnedBy } from "../../components/portal/Portal";
import { pause } from "../../core/async/pause";
import { defaultTimeout } from "../../core/constants";
import { setContextInfo } from "../../core/context";
import { connectStore } from "../../core/store/bridge";
import { deviceAuthReducer } from "../../state/auth/deviceAuth";
import { personAuthReducer, userLoginDone, userLogoutDone } from "../../state/auth/personAuth";
import { syncInfoReducer, updateSyncItem } from "../../state/syncInfo";
import { stopClock } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { executeLocal as answerLocally, type LocalResult } from "../execution";
import type { testPersonAssignee_online_Query } from "./__generated__/testPersonAssignee_online_Query.graphql";
import type { testPersonQuery } from "./__generated__/testPersonQuery.graphql";
import type { testPersonShifts_online_Query } from "./__generated__/testPersonShifts_online_Query.graphql";
import { EnvironmentProvider } from "./EnvironmentContext";
import { localEnvironment } from "./environments";
import { fetchQueryData } from "./fetchQueryData";
import { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";
import { assigneeQuery, personQuery, shiftsQuery } from "./testPerson";
import { useLiveQuery } from "./useLiveQuery";
import { UNTIL_NEXT_TRY } from "./useNextTry";
import { useQuery } from "./useQuery";

const { runReadQuery, fetch } = vi.hoisted(() => ({
  runReadQuery: vi.fn(),
  fetch: vi.fn(),
}));
vi.mock("../../database/DBManager", () => ({ default: { runReadQuery, onChange: () => () => {} } }));
vi.mock("../../credentials/tokens", () => ({ updateGraphQLToken: vi.fn() }));

const executeLocal = vi.mocked(answerLocally);

const Name = ({ id, online }: { readonly id: string; readonly online?: boolean }) => {
  const query = useLiveQuery<testPersonQuery>(
    personQuery,
    { id },
    online ? { online, tables: ["Person"] } : {},
  );
  const name = query.data && (query.data.person?.firstName ?? "nobody");
  const state = query.loading ? "loading" : query.offline ? "offline" : query.error ? "failed" : "done";
  return (
    <button type="button" onClick={query.retry}>
      {`${name} ${state}`}
    </button>
  );
};

const createStore = () =>
  configureStore({
    reducer: combineReducers({
      deviceAuth: deviceAuthReducer,
      personAuth: personAuthReducer,
      syncInfo: syncInfoReducer,
      router: () => ({ location: { pathname: "/" } }),
    }),
  });
let store: ReturnType<typeof createStore>;
let root: Root;
let place: HTMLElement;

beforeEach(() => {
  vi.resetAllMocks();
  vi.stubGlobal("fetch", fetch);
  runReadQuery.mockResolvedValue([]);
  store = createStore();
  connectStore({ ...store, onAction: () => () => {} });
  place = document.body.appendChild(document.createElement("div"));
  root = createRoot(place);
});
afterEach(() => {
  root.unmount();
  place.remove();
  vi.unstubAllGlobals();
});

const show = (id: string, online?: boolean) =>
  root.render(
    <Provider store={store}>
      <EnvironmentProvider>
        <Name id={id} online={online} />
      </EnvironmentProvider>
    </Provider>,
  );
const shows = (text: string) => vi.waitFor(() => expect(place.textContent).toBe(text));
const person = (id: string, firstName: string) => ({
  data: { person: { id, firstName, lastName: "" } },
  extensions: { tables: ["Person"] },
});

test("a record that isn't there, one that can't be read, and one that is: three different things", async () => {
  const unreadable = { data: { person: null }, errors: [{ message: "disk I/O error" }] };
  executeLocal.mockResolvedValueOnce(unreadable);
  show("A");
  await shows("null failed");
  executeLocal.mockResolvedValueOnce({ data: { person: null } });
  place.querySelector("button")?.click();
  await shows("nobody done");
  executeLocal.mockResolvedValueOnce(person("A", "Ana"));
  place.querySelector("button")?.click();
  await shows("Ana done");
  executeLocal.mockResolvedValueOnce(unreadable);
  place.querySelector("button")?.click();
  await shows("Ana failed");
  executeLocal.mockResolvedValueOnce(person("A", "Ann"));
  place.querySelector("button")?.click();
  await shows("Ann done");
  executeLocal.mockRejectedValueOnce(new Error("No database connection"));
  place.querySelector("button")?.click();
  await shows("Ann failed");
});

test("the server's rows bring a live query up to date, other tables leave it alone", async () => {
  executeLocal.mockResolvedValueOnce(person("B", "Bob"));
  show("B");
  await shows("Bob done");
  executeLocal.mockResolvedValueOnce(person("B", "Bert"));
  await SyncSubscriptionRegistry.update(["Note"]);
  expect(executeLocal).toHaveBeenCalledTimes(1);
  await SyncSubscriptionRegistry.update(["Note", "Person"]);
  await shows("Bert done");
});

test("a query that was loading while the server's rows came in reads them too", async () => {
  const first = deferred<LocalResult>();
  executeLocal.mockReturnValueOnce(first.promise).mockResolvedValueOnce(person("C", "new"));
  show("C");
  await vi.waitFor(() => expect(executeLocal).toHaveBeenCalledOnce());
  await SyncSubscriptionRegistry.update(["Person"]);
  first.resolve(person("C", "old"));
  await shows("new done");
});

test("without a connection a server's query says so, and asks again when there is one", async () => {
  fetch.mockRejectedValueOnce(new TypeError("Failed to fetch"));
  store.dispatch(updateSyncItem("connectivityStatus", "none"));
  show("D", true);
  await shows("null offline");
  fetch.mockResolvedValueOnce(new Response(JSON.stringify(person("D", "Dan"))));
  store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await shows("Dan done");
});

test("with a good network, too, people are offline until the server answers, which they see by itself", async () => {
  const time = stopClock();
  fetch.mockResolvedValueOnce(new Response("<h1>Bad Gateway</h1>", { status: 502 }));
  show("F", true);
  await shows("null offline");

  const visibility = vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  await time.advance(60_000);
  expect(fetch).toHaveBeenCalledTimes(1);

  visibility.mockReturnValue("visible");
  fetch.mockRejectedValueOnce(new TypeError("Failed to fetch"));
  const nextTry = UNTIL_NEXT_TRY * 1000;
  await time.advance(nextTry);
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(2));
  const stalled = deferred<Response>();
  fetch.mockReturnValueOnce(stalled.promise);
  await time.advance(2 * nextTry);
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(3));
  const answer = deferred<Response>();
  fetch.mockReturnValueOnce(answer.promise);
  stalled.reject(new TypeError("Failed to fetch"));
  await time.advance(0);
  expect(fetch).toHaveBeenCalledTimes(3);
  await time.advance(nextTry);
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(4));
  expect(place.textContent).toBe("null offline");
  answer.resolve(new Response(JSON.stringify(person("F", "Fay"))));
  await shows("Fay done");
  await time.advance(60_000);
  expect(fetch).toHaveBeenCalledTimes(4);
});

test("what takes longer than the line allows is asked for ever more seldom, until there is an answer", async () => {
  const time = stopClock();
  const stall = (signal: AbortSignal) =>
    new Promise<never>((_, reject) => signal.addEventListener("abort", () => reject(signal.reason as Error)));
  const fail = (status: number) => async () => new Response("<h1>Try again later</h1>", { status });
  const answerLate = async () => {
    await pause(defaultTimeout - 1);
    return new Response(JSON.stringify(person("G", "Gil")));
  };
  const pauses: number[] = [];
  let ended = time.now();
  for (const outcome of [stall, stall, stall, stall, fail(504), fail(502), stall, answerLate])
    fetch.mockImplementationOnce(async (_url, { signal }) => {
      pauses.push((time.now() - ended) / (UNTIL_NEXT_TRY * 1000));
      try {
        return await outcome(signal);
      } finally {
        ended = time.now();
      }
    });
  show("G", true);
  await time.advance(20 * 60_000);
  expect(pauses).toEqual([0, 2, 4, 8, 8, 8, 1, 2]);
  expect(place.textContent).toBe("Gil done");
  expect(fetch).toHaveBeenCalledTimes(pauses.length);
});

test("an answer of the server doesn't hide what this device has still to send", async () => {
  executeLocal.mockResolvedValue(person("E", "edited here"));
  runReadQuery.mockResolvedValue([{ tableName: "Person" }]);
  show("E");
  await shows("edited here done");

  fetch.mockResolvedValueOnce(new Response(JSON.stringify(person("E", "older"))));
  const other = document.createElement("div");
  const otherRoot = createRoot(other);
  otherRoot.render(
    <Provider store={store}>
      <EnvironmentProvider>
        <Name id="E" online />
      </EnvironmentProvider>
    </Provider>,
  );
  await vi.waitFor(() => expect(other.textContent).toBe("edited here done"));
  expect(place.textContent).toBe("edited here done");
  otherRoot.unmount();
});

test("a schedule changes nothing of who people are here, and knows them at each shift as they are there", async () => {
  const Assignee = () => {
    const { data } = useQuery<testPersonAssignee_online_Query>(assigneeQuery, {});
    return ` ${data?.scheduleShift?.person?.lastName}, `;
  };
  const Shifts = () => {
    const { data } = useQuery<testPersonShifts_online_Query>(shiftsQuery, { id: "E" });
    const { person, here, there } = data ?? {};
    return [person, here?.person, there?.person].map((one) => one?.firstName).join(", ");
  };
  const draw = (content?: ReactNode) =>
    root.render(
      <Provider store={store}>
        <EnvironmentProvider>
          <Name id="E" />
          <Assignee />
          {content}
        </EnvironmentProvider>
      </Provider>,
    );
  const answer = (data: object) => fetch.mockResolvedValueOnce(new Response(JSON.stringify({ data })));
  executeLocal.mockResolvedValueOnce(person("E", "cook"));
  answer({ scheduleShift: { id: "there", person: { id: "F", lastName: "Fox" } } });
  draw();
  await shows("cook done Fox, ");

  const known = (firstName: string) => ({ id: "E", firstName });
  answer({
    person: known("both"),
    here: { id: "here", person: known("cook") },
    there: { id: "there", person: known("manager") },
  });
  // The shift has gone to somebody else, of whom only this answer tells a last name.
  answer({ scheduleShift: { id: "there", person: { id: "E", lastName: "Elm" } } });
  draw(<Shifts />);
  await shows("cook done Elm, both, cook, manager");
});

const signIn = (id: string) => {
  setContextInfo({ personId: id });
  store.dispatch(userLoginDone({ id, firstName: id, lastName: "" }));
};

test("signing in leaves in place what everybody sees; the next person never sees what was read for the one before", async () => {
  executeLocal.mockResolvedValueOnce(person("F", "everybody's"));
  show("F");
  await shows("everybody's done");
  const forAna = deferred<LocalResult>();
  executeLocal.mockReturnValueOnce(forAna.promise);
  signIn("ana");
  await shows("everybody's loading");
  forAna.resolve(person("F", "Ana's"));
  await shows("Ana's done");
  executeLocal.mockReturnValueOnce(new Promise(() => {}));
  signIn("bob");
  await shows("null loading");
});

test("what is kept for somebody until they are back doesn't lose its data when they are signed out", async () => {
  executeLocal.mockResolvedValueOnce(person("K", "kept"));
  signIn("ana");
  root.render(
    <Provider store={store}>
      <EnvironmentProvider>
        <OwnedBy owner={{ personId: "ana", name: "Ana" }}>
          <Name id="K" />
        </OwnedBy>
      </EnvironmentProvider>
    </Provider>,
  );
  await shows("kept done");
  setContextInfo({ personId: null });
  flushSync(() => store.dispatch(userLogoutDone()));
  expect(place.textContent).toBe("kept done");

  // Others may not see it.
  executeLocal.mockClear().mockResolvedValue(person("K", "changed"));
  await SyncSubscriptionRegistry.update(["Person"]);
  signIn("bob");
  expect(executeLocal).not.toHaveBeenCalled();
  signIn("ana");
  await shows("changed done");
  expect(executeLocal).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ context: expect.objectContaining({ personId: "ana" }) }),
  );

  signIn("bob");
  executeLocal.mockResolvedValueOnce(person("K", "Bob's"));
  await fetchQueryData(localEnvironment, personQuery, { id: "K" });
  signIn("ana");
  await shows("changed done");
});
