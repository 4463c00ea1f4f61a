/*
 * Runs queries and mutations through the real environments and their shared record store, with
 * only the two ends of the network mocked. Before each test a query puts Ana Lima into the store;
 * tests then queue answers and compare what the store shows. The store and the mocks live as long
 * as the module, so a test relies on that first query to restore the names, and on queued answers
 * being used up in order.
 */
import { createOperationDescriptor, getRequest, type RecordSourceSelectorProxy } from "relay-runtime";
import { beforeEach, expect, test, vi } from "vitest";
import { setContextInfo } from "../../core/context";
import { getId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { onNewDirtyRecord } from "../../database/localChanges";
import { deferred } from "../../testing/deferred";
import type { testPersonMutation } from "./__generated__/testPersonMutation.graphql";
import { localEnvironment, onlineEnvironment } from "./environments";
import { fetchQueryData } from "./fetchQueryData";
import { createIntention } from "./intention";
import { commitInBackground, commitMutationAsync } from "./mutations";
import { personQuery, updatePerson } from "./testPerson";

interface Operation {
  readonly variables: {
    readonly input: { readonly clientMutationId: string; readonly mode: { readonly id: string } };
  };
}
type Answer = { data?: unknown; errors?: readonly { message: string }[] };

/**
 * vi.mock is moved above the imports, so the functions that its factories use have to be hoisted
 * as well.
 */
const { executeLocal, fetchOnline } = vi.hoisted(() => ({
  executeLocal: vi.fn<(operation: Operation) => Promise<Answer>>(),
  fetchOnline: vi.fn<(operation: unknown, variables: Operation["variables"]) => Promise<Answer>>(),
}));
vi.mock("../execution", () => ({ executeLocal }));
// The rest of the module stays real, since environments.ts also takes isOnlineOperation from it.
vi.mock("./networkOnline", async (importOriginal) => ({
  ...(await importOriginal<object>()),
  fetchQueryOnlineFunction: fetchOnline,
}));

const person = (firstName: string, lastName: string) => ({ id: "P1", firstName, lastName });
const operation = createOperationDescriptor(getRequest(personQuery), { id: "P1" });
/**
 * Reads the store without a request, optimistic updates included. Looking through the local
 * environment is enough for both, because the online one inherits its store.
 */
const shown = () => localEnvironment.lookup(operation.fragment).data;
const shows = (firstName: string, lastName: string) =>
  expect(shown()).toEqual({ person: person(firstName, lastName) });

beforeEach(async () => {
  connectStore({
    getState: () => ({ deviceAuth: { deviceId: "D", locationId: "L" }, personAuth: { person: {} } }),
    dispatch: () => {},
    onAction: () => () => {},
  });
  // Retaining the query keeps its records from being collected while no screen shows them.
  localEnvironment.retain(operation);
  // An answer queued with "Once" goes before a lasting one, so this query gets Ana Lima even after
  // a test has set a lasting answer.
  executeLocal.mockResolvedValueOnce({ data: { person: person("Ana", "Lima") } });
  await fetchQueryData(localEnvironment, personQuery, { id: "P1" });
});

/**
 * Changes one field of the person, as an optimistic update would, and leaves the other to whatever
 * lies beneath.
 */
const set = (field: string, value: string) => (store: RecordSourceSelectorProxy) =>
  void store.get("P1")?.setValue(value, field);
const mutation = { mutation: updatePerson, variables: { input: { id: "P1" } } };

test("both environments show their optimistic updates over one store at the same time", async () => {
  // Both answers are held back, so that the two optimistic updates are in force together.
  const local = deferred<Answer>();
  const online = deferred<Answer>();
  executeLocal.mockReturnValueOnce(local.promise);
  fetchOnline.mockReturnValueOnce(online.promise);

  const saved = commitMutationAsync({ ...mutation, optimisticUpdater: set("firstName", "Bea") });
  const sent = commitMutationAsync(
    { ...mutation, optimisticUpdater: set("lastName", "Moss") },
    onlineEnvironment,
  );
  // There is no await before this: optimistic updates show as soon as the mutations are committed.
  shows("Bea", "Moss");

  online.reject(new Error("Network Error"));
  await expect(sent).rejects.toThrow("Network Error");
  // Only the failed mutation's update is taken back. "Moss" gives way to "Lima", while "Bea" still
  // waits for its own answer.
  shows("Bea", "Lima");

  // The answer has no last name, so the store keeps the one it had. "Bea" now comes from the
  // answer and no longer from the optimistic update.
  local.resolve({ data: { updatePerson: { person: { id: "P1", firstName: "Bea" } } } });
  await expect(saved).resolves.toHaveProperty("response");
  shows("Bea", "Lima");
});

test("a mutation that the device refuses is taken back, reported as an error, and signals synchronisation", async () => {
  const signalled = vi.fn();
  const stop = onNewDirtyRecord(signalled);
  executeLocal.mockResolvedValueOnce({ data: { updatePerson: null }, errors: [{ message: "disk full" }] });
  const saved = commitMutationAsync({ ...mutation, optimisticUpdater: set("firstName", "Bea") });
  shows("Bea", "Lima");
  // The promise resolves here, with the error in its result. It rejects when the request itself
  // fails, as in the test above, so callers have to look at both.
  const { error } = await saved;
  expect(error).toMatchObject({ message: "MutationResponseError", errors: [{ message: "disk full" }] });
  shows("Ana", "Lima");
  // The signal comes even though the mutation was refused, and once for the one mutation.
  expect(signalled).toHaveBeenCalledOnce();
  stop();
});

test("a query that the person may not run fails with the bare text", async () => {
  executeLocal.mockResolvedValueOnce({ data: { person: null }, errors: [{ message: "UNAUTHORIZED" }] });
  // toBe and not toThrow: what is thrown is the string itself and no Error, so a handler that
  // reads `message` would find nothing.
  await expect(fetchQueryData(localEnvironment, personQuery, { id: "P1" })).rejects.toBe("UNAUTHORIZED");
  shows("Ana", "Lima");
});

test("a query that fails takes nothing from what other screens show", async () => {
  executeLocal.mockResolvedValueOnce({ data: { person: null }, errors: [{ message: "disk full" }] });
  await expect(fetchQueryData(localEnvironment, personQuery, { id: "P1" })).rejects.toThrow("disk full");
  // The null person of the failed answer hasn't reached the store, which would have emptied the
  // record for all who show it.
  shows("Ana", "Lima");
});

const PAYLOAD = { person: { id: "P1", firstName: "Bea" } };
const disk = { message: "disk full" };
/**
 * Gives only the id. The client mutation id and the mode that the tests below find in the input
 * are added on the way.
 */
const commit = () =>
  commitInBackground<testPersonMutation>({ mutation: updatePerson, variables: { id: "P1" } });

// The payload decides: errors beside it are handed to the caller and don't make the promise
// reject.
test.each([
  ["a payload", { data: { updatePerson: PAYLOAD } }, []],
  ["errors beside a payload", { data: { updatePerson: PAYLOAD }, errors: [disk] }, [disk]],
])("a mutation is carried out when the answer has %s", async (_name, answer, errors) => {
  executeLocal.mockResolvedValueOnce(answer);
  await expect(commit()).resolves.toEqual({ payload: PAYLOAD, errors });
});

// Without a payload the promise rejects, with the answer's own reason if it has one. Otherwise the
// text is "Server error", which also stands in for the "ECONNRESET" of the last case.
test.each<[string, () => Promise<Answer>, string]>([
  ["its payload is missing", async () => ({ data: { updatePerson: null }, errors: [disk] }), "disk full"],
  ["there is no data at all", async () => ({ errors: [disk] }), "disk full"],
  ["nothing says why", async () => ({ data: { updatePerson: null } }), "Server error"],
  ["no answer comes", () => Promise.reject(new Error("ECONNRESET")), "Server error"],
])("a mutation is refused when %s", async (_name, answer, message) => {
  executeLocal.mockImplementationOnce(answer);
  await expect(commit()).rejects.toThrow(message);
});

test("a mutation is written for the current location, or the one that it names", async () => {
  // A lasting answer, because two commits follow.
  executeLocal.mockResolvedValue({ data: { updatePerson: PAYLOAD } });
  setContextInfo({ locationId: "here" });
  const variables = { id: "P1" };
  await commit();
  await commitInBackground<testPersonMutation>({ mutation: updatePerson, variables, locationId: "there" });
  // The mock also holds the calls of the query before each test and those of earlier tests, so
  // only the last two count.
  const inputs = executeLocal.mock.calls.slice(-2).map(
    ([
      {
        variables: { input },
      },
    ]) => input,
  );
  expect(inputs.map(({ mode }) => getId(mode.id))).toEqual(["here", "there"]);
  // Two separate commits get two ids, though their variables are the same.
  expect(new Set(inputs.map(({ clientMutationId }) => clientMutationId)).size).toBe(2);
});

test("what changes something has the same id when it is tried again, and another one when it is corrected", async () => {
  // All calls are read below, so those of earlier tests have to go first.
  fetchOnline.mockReset();
  fetchOnline.mockRejectedValueOnce(new Error("ECONNRESET"));
  fetchOnline.mockResolvedValue({ data: { updatePerson: PAYLOAD } });
  const opened = createIntention();
  // Each save is a new try of the same opening, which is what lets a second try find the id of the
  // first.
  const save = (id: string) =>
    opened.begin().commit<testPersonMutation>({ mutation: updatePerson, variables: { id }, online: true });
  await expect(save("P1")).rejects.toThrow("Server error");
  // With the lost one this makes four calls: P1, P1, P2, P1. The first two share an id. P2 and the
  // last P1 each have another, since P1 had been answered and P2 came between, so three different
  // ids remain.
  for (const id of ["P1", "P2", "P1"]) await save(id);
  const [lost, again, ...others] = fetchOnline.mock.calls.map(([, { input }]) => input.clientMutationId);
  expect(again).toBe(lost);
  expect(new Set([lost, ...others]).size).toBe(3);
});
