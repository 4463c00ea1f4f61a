/*
 * Runs statisticsTask on the database of an opened location, with a driven clock, and checks the
 * figures that it puts in the store. Each test fills the tables first, starts the task with start,
 * and stops it again before leaveLocation runs. After a write the clock is moved on by two seconds
 * so that the task can take up the change, and vi.waitFor bridges the queries that follow. The
 * figures are then read from the store, or the actions that brought them are counted.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { dbManager } from "../../database";
import { retryList } from "../../listEngine/creation/retryList";
import { deviceSettingsReducer } from "../../state/settings/deviceSettings";
import { driveClock } from "../../testing/clock";
import {
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  SubList,
  Text,
  YesNo,
} from "../../testing/lists.node";
import { insert, leaveLocation, openLocation, PERSON } from "../../testing/location.node";
import { ana, ben, idOf } from "../../testing/people";
import { openStore, type TestStore } from "../../testing/store";
import { dashboardStatsReducer, selectAssignedItems, setAssignedItems } from "../state/dashboardStats";
import { statisticsTask } from "./statistics";

const NOW = 1_800_000_000;
/**
 * In milliseconds for time.advance, whereas NOW is in seconds like the timestamps of the lists.
 */
const HOUR = 3_600_000;
const time = driveClock(NOW * 1000);
let store: TestStore;

beforeEach(async () => {
  await openLocation();
  await insert("Person", [{ id: idOf("ben") }]);
  store = openStore({ dashboardStats: dashboardStatsReducer, deviceSettings: deviceSettingsReducer });
});
afterEach(leaveLocation);

/**
 * Gives back a function that stops the task and waits until it has ended, so that none of its
 * loops outlives the test. A task that ends with an error doesn't fail the test here.
 */
const start = () => {
  const task = store.runTask(statisticsTask);
  return async () => {
    task.cancel();
    await task.toPromise().catch(() => {});
  };
};
/**
 * The task puts one such action for each batch of people, so this counts batches and not whole
 * rounds.
 */
const counted = () => store.actions.filter(setAssignedItems.match).length;
/**
 * The id contains the time. Since each call moves the clock on, a second change of the same table
 * gets another id.
 */
const change = async (table: "Person" | "Printer") => {
  await insert(table, [{ id: idOf(`${table} ${time.now()}`) }]);
  await time.advance(2000);
};
/**
 * The store has the figures under the global id of a person, while the id inside them is the one
 * from the database.
 */
const figuresOf = ({ id }: { readonly id: string }) => selectAssignedItems(store.state)[id];
/**
 * An item points to its assignment, so the assignment is inserted first and the item result
 * updated after it. Without an id the update would get null, which equals nothing in SQL, and no
 * row would change.
 */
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
  // Both lists share the person and the deadline. The first appears in an hour, and the second is
  // there now and expires after an hour and a half.
  const list = { displayTimestamp: NOW, assignedId: PERSON, deadlineTimestamp: NOW + 90 };
  await createList(template, { ...list, displayTimestamp: NOW + 3600 });
  await createList(template, { ...list, expireTimestamp: NOW + 5400 });
  await assign("doors", idOf("ben"));
  const end = start();
  await vi.waitFor(() => expect(figuresOf(ben)).toMatchObject({ assignedItems: 1, dueTime: NOW + 90 }));
  // Of the four items in the list that is there, the text asks for no answer and the doors are
  // Ben's. That leaves gas and lights for Ana.
  expect(figuresOf(ana)).toEqual({ id: PERSON, assignedItems: 2, dueTime: NOW + 90 });

  await answer("doors", { resultDouble: 1 });
  await time.advance(2000);
  await vi.waitFor(() => expect(figuresOf(ben)).toMatchObject({ assignedItems: 0, dueTime: null }));

  // The next list appears while nobody changes anything, and the first one expires.
  await time.advance(HOUR);
  // The second list brings three open items, as its doors are assigned to nobody else: 2 + 3 = 5.
  // An hour later the two of the expired list are gone, which leaves 3.
  await vi.waitFor(() => expect(figuresOf(ana)?.assignedItems).toBe(5));
  await time.advance(HOUR);
  await vi.waitFor(() => expect(figuresOf(ana)?.assignedItems).toBe(3));
  await end();
});

test("an item in a section counts for whom it is assigned to while the section is shown, and the section for whom the list is", async () => {
  await addTemplate("shelf", [{ name: "dated", type: Checkmark }]);
  const shelves = { name: "shelves", type: SubList, subListTemplateId: idOf("shelf") };
  await addTemplate("fridge", [shelves, { name: "clean", type: Checkmark }]);
  const fridges = { name: "fridges", type: SubList, subListTemplateId: idOf("fridge") };
  const shownWhen = [{ item: "open", value: "1" }];
  // The sections are nested: the walk holds a fridge and the fridge a shelf. Hiding the fridge
  // therefore has to hide the dated item two levels down as well.
  const template = await addTemplate("walk", [
    { name: "open", type: YesNo },
    { ...fridges, shownWhen },
  ]);
  await createList(template, { assignedId: PERSON });
  await assign("dated", idOf("ben"));
  const end = start();
  // Both figures have to be right in the same attempt, so a mix of old and new ones doesn't pass.
  const seen = async (anas: number, bens: number) =>
    vi.waitFor(() => {
      expect(figuresOf(ana)?.assignedItems).toBe(anas);
      expect(figuresOf(ben)?.assignedItems).toBe(bens);
    });
  await seen(1, 0);
  await answer("open", { resultDouble: 1 });
  await time.advance(2000);
  // The answered question no longer counts for Ana, but the section that it has brought up does,
  // so she stays at one.
  await seen(1, 1);

  const shelf = await itemNamed("dated");
  // Retrying the shelf's list takes the item that was assigned to Ben out of his figures.
  await dbManager.runWriteQuery(await retryList(String(shelf.listInstanceId), null));
  await time.advance(2000);
  await seen(1, 0);
  await end();
});

// With Ana and Ben there are 250 people. At 100 for each query that makes three actions a round.
// Printer is not among the tables that the task follows, so a change there adds none, while one
// more person brings the count to six.
test("a large team is counted in parts, and only after a change that may change the figures", async () => {
  await insert(
    "Person",
    Array.from({ length: 248 }, (_, at) => ({ id: idOf(`p${at}`) })),
  );
  const end = start();
  await vi.waitFor(() => expect(counted()).toBe(3));
  await change("Printer");
  expect(counted()).toBe(3);
  await change("Person");
  await vi.waitFor(() => expect(counted()).toBe(6));
  await end();
});

test("figures that cannot be counted stay as they are until the next time", async () => {
  const end = start();
  await vi.waitFor(() => expect(counted()).toBe(1));
  const before = selectAssignedItems(store.state);
  await insert("Person", [{ id: idOf("new") }]);
  // Fails one read and then lets the real ones through again. It is set after the insert, so that
  // the failure meets the recount and not the preparation.
  const read = vi.spyOn(dbManager, "runReadQuery").mockRejectedValueOnce(new Error("disk error"));
  await time.advance(2000);
  await vi.waitFor(() => expect(read).toHaveBeenCalled());
  // The very same object, so nothing has been written to the figures, not even equal values.
  expect(selectAssignedItems(store.state)).toBe(before);
  await change("Person");
  // The task has outlived the failure, since the next change is counted again.
  await vi.waitFor(() => expect(counted()).toBe(2));
  await end();
});
