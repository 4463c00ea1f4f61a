import { createOperationDescriptor, getRequest, type RecordSourceSelectorProxy } from "relay-runtime";
import { beforeEach, expect, test, vi } from "vitest";
import { deferred } from "../../core/async/testDeferred";
import { connectStore } from "../../core/store/bridge";
import { onNewDirtyRecord } from "../../database/localChanges";
import { localEnvironment, onlineEnvironment } from "./environments";
import { fetchQueryData } from "./fetchQueryData";
import { commitMutationAsync } from "./mutations";
import { personQuery, updatePerson } from "./testPerson";

type Answer = { data?: unknown; errors?: readonly { message: string }[] };

const { executeLocal, fetchOnline } = vi.hoisted(() => ({
  executeLocal: vi.fn<() => Promise<Answer>>(),
  fetchOnline: vi.fn<() => Promise<Answer>>(),
}));
vi.mock("../execution", () => ({ executeLocal }));
vi.mock("./networkOnline", () => ({
  fetchQueryOnlineFunction: fetchOnline,
  isOnlineOperation: (name: string) => name.includes("_online_"),
}));

const person = (firstName: string, lastName: string) => ({ id: "P1", firstName, lastName });
const operation = createOperationDescriptor(getRequest(personQuery), { id: "P1" });
const shown = () => localEnvironment.lookup(operation.fragment).data;
const shows = (firstName: string, lastName: string) =>
  expect(shown()).toEqual({ person: person(firstName, lastName) });

beforeEach(async () => {
  connectStore({
    getState: () => ({ deviceAuth: { deviceId: "D", locationId: "L" }, personAuth: { person: {} } }),
    dispatch: () => {},
    onAction: () => () => {},
  });
  localEnvironment.retain(operation);
  executeLocal.mockResolvedValueOnce({ data: { person: person("Ana", "Lima") } });
  await fetchQueryData(localEnvironment, personQuery, { id: "P1" });
});

const set = (field: string, value: string) => (store: RecordSourceSelectorProxy) =>
  void store.get("P1")?.setValue(value, field);
const mutation = { mutation: updatePerson, variables: { input: { id: "P1" } } };

test("both environments show their optimistic updates over one store at the same time", async () => {
  const local = deferred<Answer>();
  const online = deferred<Answer>();
  executeLocal.mockReturnValueOnce(local.promise);
  fetchOnline.mockReturnValueOnce(online.promise);

  const saved = commitMutationAsync({ ...mutation, optimisticUpdater: set("firstName", "Bea") });
  const sent = commitMutationAsync(
    { ...mutation, optimisticUpdater: set("lastName", "Moss") },
    onlineEnvironment,
  );
  shows("Bea", "Moss");

  online.reject(new Error("Network Error"));
  await expect(sent).rejects.toThrow("Network Error");
  shows("Bea", "Lima");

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
  const { error } = await saved;
  expect(error).toMatchObject({ message: "MutationResponseError", errors: [{ message: "disk full" }] });
  shows("Ana", "Lima");
  expect(signalled).toHaveBeenCalledOnce();
  stop();
});

test("a query that the person may not run fails with the bare text", async () => {
  executeLocal.mockResolvedValueOnce({ data: { person: null }, errors: [{ message: "UNAUTHORIZED" }] });
  await expect(fetchQueryData(localEnvironment, personQuery, { id: "P1" })).rejects.toBe("UNAUTHORIZED");
  shows("Ana", "Lima");
});
