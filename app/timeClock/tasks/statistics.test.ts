import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { dbManager } from "../../database";
import { deviceSettingsReducer } from "../../state/settings/deviceSettings";
import { syncDownDone, syncInfoReducer, updateSyncItem } from "../../state/syncInfo";
import { driveClock } from "../../testing/clock";
import { addTemplate, answer, Checkmark, createList, itemNamed, Text } from "../../testing/lists.node";
import { insert, leaveLocation, openLocation, PERSON } from "../../testing/location.node";
import { ana, ben, idOf } from "../../testing/people";
import { openStore, type TestStore } from "../../testing/store";
import { DashboardStatsModule, selectAssignedItems, setAssignedItems } from "../state/dashboardStats";
import { statisticsTask } from "./statistics";

const NOW = 1_800_000_000;
const time = driveClock(NOW * 1000);
let store: TestStore;

beforeEach(async () => {
  await openLocation();
  await insert("Person", [{ id: idOf("ben") }]);
  store = openStore({
    ...DashboardStatsModule.reducerMap,
    deviceSettings: deviceSettingsReducer,
    syncInfo: syncInfoReducer,
  });
});
afterEach(leaveLocation);

const start = () => {
  const task = store.runTask(statisticsTask);
  return async () => {
    task.cancel();
    await task.toPromise().catch(() => {});
  };
};
const counted = () => store.actions.filter(setAssignedItems.match).length;
const sync = async (changes: { readonly down?: readonly string[]; readonly up?: readonly string[] }) => {
  store.dispatch(updateSyncItem("lastSyncedDownTables", changes.down ?? []));
  store.dispatch(updateSyncItem("lastSyncedUpTables", changes.up ?? []));
  store.dispatch(syncDownDone());
  await time.advance(100);
};
const figuresOf = ({ id }: { readonly id: string }) => selectAssignedItems(store.state)[id];
const assign = async (item: string, personId: string) => {
  const id = idOf(`for ${item}`);
  await insert("ItemAssignment", [{ id, assignedId: personId }]);
  await dbManager.runWriteQuery("UPDATE ItemResult SET assignmentId = ? WHERE id = ?", [
    id,
    (await itemNamed(item)).id ?? null,
  ]);
};

test("an item counts for whom it is assigned to, or else for whom its list is, while it is to be done", async () => {
  const template = await addTemplate("opening", [
    { name: "rules", type: Text },
    { name: "gas", type: Checkmark },
    { name: "lights", type: Checkmark },
    { name: "doors", type: Checkmark },
  ]);
  const list = { displayTimestamp: NOW, assignedId: PERSON, deadlineTimestamp: NOW + 90 };
  await createList(template, { ...list, displayTimestamp: NOW + 3600 });
  await createList(template, list);
  await assign("doors", idOf("ben"));
  const end = start();
  await vi.waitFor(() => expect(figuresOf(ben)).toMatchObject({ assignedItems: 1, dueTime: NOW + 90 }));
  expect(figuresOf(ana)).toEqual({ id: PERSON, assignedItems: 2, dueTime: NOW + 90 });

  await answer("doors", { resultDouble: 1 });
  await sync({ up: ["ItemResult"] });
  await vi.waitFor(() => expect(figuresOf(ben)).toMatchObject({ assignedItems: 0, dueTime: null }));
  await end();
});

test("a large team is counted in parts, and only after something has come that may change the figures", async () => {
  await insert(
    "Person",
    Array.from({ length: 248 }, (_, at) => ({ id: idOf(`p${at}`) })),
  );
  const end = start();
  await vi.waitFor(() => expect(counted()).toBe(3));
  await sync({ down: ["Printer", "person"] });
  expect(counted()).toBe(3);
  await sync({ down: ["Person"] });
  await vi.waitFor(() => expect(counted()).toBe(6));
  await end();
});

test("figures that cannot be counted stay as they are until the next time", async () => {
  const end = start();
  await vi.waitFor(() => expect(counted()).toBe(1));
  const before = selectAssignedItems(store.state);
  const read = vi.spyOn(dbManager, "runReadQuery").mockRejectedValueOnce(new Error("disk error"));
  await sync({ down: ["Person"] });
  await vi.waitFor(() => expect(read).toHaveBeenCalled());
  expect(selectAssignedItems(store.state)).toBe(before);
  await sync({ down: ["Person"] });
  await vi.waitFor(() => expect(counted()).toBe(2));
  await end();
});
