/*
 * Checks when an open query is read again after the local database changes. Each test writes rows
 * directly, through a save or as a received download, then looks at what an observer shows or how
 * often a follower was told. Time stands on a fake clock, so a test that needs a pause to pass has
 * to advance it, and one that advances nothing shows that the change came through without a pause.
 * The clock and the function that ends the running subscription are shared: a test sets the
 * latter, and the cleanup calls it while the location is still open.
 */
import {
  type ConcreteRequest,
  createOperationDescriptor,
  getSingularSelector,
  type MutableRecordSource,
  type SingularReaderSelector,
  type Variables,
} from "relay-runtime";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { dbManager, followTables } from "../../database";
import { updateItemResult } from "../../items/saving/updateItemResults";
import listRow, {
  type ListInstanceRow_listInstance$data,
} from "../../lists/components/listInstance/__generated__/ListInstanceRow_listInstance.graphql";
import listQuery from "../../lists/screens/checklist/__generated__/ListDisplayQueryWrapperQuery.graphql";
import listsQuery, {
  type ListInstancesContainerQuery$data,
} from "../../lists/screens/overview/__generated__/ListInstancesContainerQuery.graphql";
import announcementsQuery, {
  type AnnouncementsProviderQuery$data,
} from "../../logbook/announcements/__generated__/AnnouncementsProviderQuery.graphql";
import { type FakeClock, testClock } from "../../platform/clock/index.node";
import { commitRemoteTableUpdates } from "../../sync/engine/commit";
import { commitReceivedTables } from "../../sync/engine/receivedTables";
import { deferred } from "../../testing/deferred";
import { addTemplate, Checkmark, createList, itemNamed, SubList } from "../../testing/lists.node";
import { insert, leaveLocation, openLocation, PERSON } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { localEnvironment } from "./environments";
import { observeQuery } from "./queryObserver";
import { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";

/**
 * In seconds, as the database rows here take it. The clock wants milliseconds and gets
 * 1_800_000_000 * 1000.
 */
const NOW = 1_800_000_000;
const personId = toGlobalId("Person", PERSON);

let time: FakeClock;
/**
 * Ends what the running test has subscribed to. It starts as a function that does nothing, so that
 * the cleanup can call it even when the first test fails before subscribing.
 */
let close = () => {};

beforeEach(async () => {
  time = testClock.takeOver(NOW * 1000);
  await openLocation();
  // A fixed state: the same device, location and person for all tests. The ids agree with the rows
  // that the tests insert, and no action reaches a listener.
  connectStore({
    getState: () => ({
      deviceAuth: { deviceId: idOf("dev"), locationId: idOf("loc") },
      personAuth: { person: { id: personId } },
      router: { location: { pathname: "/" } },
    }),
    dispatch: () => {},
    onAction: () => () => {},
  });
});
afterEach(async () => {
  // Goes first, so that no observer still follows the tables when the location is left.
  close();
  testClock.release();
  vi.restoreAllMocks();
  await leaveLocation();
});

const observe = (query: ConcreteRequest, variables: Variables) => {
  // The location mode is filled in here, so callers pass just what is particular to their query.
  // Nothing is subscribed yet: some tests need the observer itself, to decide when it is followed.
  const mode = { mode: "LOCATION", id: toGlobalId("Location", idOf("loc")) };
  const operation = createOperationDescriptor(query, { mode, ...variables });
  return observeQuery(localEnvironment, operation, { online: false });
};

/** The query of a screen that stays open. Gives what it shows. */
const open = async <Data>(query: ConcreteRequest, variables: Variables): Promise<() => Data | null> => {
  const observer = observe(query, variables);
  close = observer.subscribe(() => {});
  // The first answer has to be in before the test writes, or the new rows could already be part of
  // it and the test would prove nothing about following.
  await vi.waitFor(() => expect(observer.getResult()).toMatchObject({ loading: false, error: null }));
  return () => observer.getResult().data as Data | null;
};

/**
 * The id comes from the title, so two announcements in one test need different titles. They expire
 * an hour after the faked now, while the longest test here advances less than a minute.
 */
const announce = (title: string) =>
  insert("Announcement", [{ id: idOf(title), title, shareAll: 1, expirationDate: NOW + 3600 }]);
const openAnnouncements = async () => {
  const shown = await open<AnnouncementsProviderQuery$data>(announcementsQuery, { filter: { personId } });
  return () => shown()?.announcements?.map(({ title }) => title);
};

test("a list of the day counts a corrective action soon after it was planned", async () => {
  await createList(await addTemplate("Opening", [{ name: "Door" }], { shareAll: 1 }));
  const shown = await open<ListInstancesContainerQuery$data>(listsQuery, {});
  const countActions = () => {
    // The answer of the query holds only a reference to the row's fragment. The count is therefore
    // looked up in the store through that reference, as the component of the row would do it.
    const selector = getSingularSelector(listRow, shown()?.listInstances?.[0]) as SingularReaderSelector;
    const row = localEnvironment.lookup(selector).data as ListInstanceRow_listInstance$data | undefined;
    return row?.correctiveActions?.length;
  };
  expect(countActions()).toBe(0);

  const itemResultId = String((await itemNamed("Door")).id);
  // A corrective action takes two rows: a list that isn't top level, and the link from the item's
  // result to it. The count goes from 0 to 1 once both are read.
  await insert("ListInstance", [{ id: idOf("repair"), isTopLevel: 0 }]);
  await insert("ItemResultSubListInstance", [
    { itemResultId, listInstanceId: idOf("repair"), ruleActionId: idOf("rule") },
  ]);
  await time.advance(2000);
  await vi.waitFor(() => expect(countActions()).toBe(1));
});

test("an announcement that its reader has confirmed on another device leaves at once", async () => {
  await announce("New menu");
  const titles = await openAnnouncements();
  expect(titles()).toEqual(["New menu"]);
  // Names the columns of each row by position: the first value is the id, the last the completion
  // time.
  const keys = ["id", "announcementId", "personId", "completionTime"];
  const rows = [[idOf("read"), idOf("New menu"), PERSON, NOW]];
  await commitReceivedTables([{ table: "AnnouncementConfirmation", keys, rows }], (received) =>
    commitRemoteTableUpdates(dbManager.connections.write, received, NOW),
  );
  // The clock isn't advanced before this, unlike after a plain write: a received confirmation has
  // to take effect without the pause.
  await vi.waitFor(() => expect(titles()).toEqual([]));
});

test("what a download brings is followed at once beside the screens too, and a single time", async () => {
  const follow = vi.fn();
  close = followTables(["Note"], follow);
  await commitReceivedTables([{ table: "Note", keys: ["id"], rows: [[idOf("received")]] }], (received) =>
    commitRemoteTableUpdates(dbManager.connections.write, received, NOW),
  );
  expect(follow).toHaveBeenCalledOnce();
  // With no timer left, no second call can follow later for the same download.
  expect(time.pending).toBe(0);
});

test("a burst of writes is followed once it is over, an endless one from time to time", async () => {
  const titles = await openAnnouncements();
  const reads = vi.spyOn(dbManager, "runReadQuery");
  const write = async (count: number) => {
    for (let at = 0; at < count; at++) {
      await dbManager.connections.write.runQuery("UPDATE Announcement SET title = title || '!'");
      // Stays just under the 2000 ms after which the other tests expect a write to be followed, so
      // each update comes before the pause after the former one is over.
      await time.advance(1900);
    }
  };
  await announce("Hot");
  await write(5);
  // The five updates start at 0, 1900, 3800, 5700 and 7600 ms, and the clock now stands at 9500.
  // The 100 ms below complete 2000 since the last one, and the title then carries all five marks.
  expect(reads).toHaveBeenCalledTimes(1);
  await time.advance(100);
  await vi.waitFor(() => expect(titles()).toEqual(["Hot!!!!!"]));
  // Never leaves a gap of 2000 ms. The title must change all the same, so waiting for quiet alone
  // would not pass.
  await write(20);
  await vi.waitFor(() => expect(titles()).not.toEqual(["Hot!!!!!"]));
});

test("what somebody has saved shows without a pause", async () => {
  const titles = await openAnnouncements();
  await announce("Saved");
  // Comes after the row is written, and stands in for the pause: the clock isn't advanced here.
  SyncSubscriptionRegistry.showSaved();
  await vi.waitFor(() => expect(titles()).toEqual(["Saved"]));
});

test("a section shows at once how many of its items are open, after it was marked as not applicable or cleared", async () => {
  // The section below refers to this template by the id made from its name, and the device row has
  // the id that the state gives as the current device.
  await addTemplate("Kitchen", [{ name: "Oven", type: Checkmark }]);
  await insert("Device", [{ id: idOf("dev") }]);
  const section = { name: "Section", type: SubList, subListTemplateId: idOf("Kitchen") };
  await addTemplate("Closing", [section], { shareAll: 1 });
  const listId = toGlobalId("ListInstance", await createList(idOf("Closing")));
  await open(listQuery, { instanceId: listId, languageCodes: [] });
  // The section is a list of its own. Its id is found through the item inside it, since the oven's
  // row names the list it belongs to.
  const sectionId = toGlobalId("ListInstance", String((await itemNamed("Oven")).listInstanceId));
  const countOpen = () => localEnvironment.getStore().getSource().get(sectionId)?.incompleteCount;
  expect(countOpen()).toBe(1);

  const id = toGlobalId("ItemResult", String((await itemNamed("Section")).id));
  const item = { id, itemTemplate: { type: "SUB_LIST" } };
  await updateItemResult(item, { isMarkedNA: true });
  await vi.waitFor(() => expect(countOpen()).toBe(0));
  // An empty result clears the mark, so the oven counts as open again: 1, then 0, then 1.
  await updateItemResult(item, {});
  await vi.waitFor(() => expect(countOpen()).toBe(1));
});

test("what a query does not read leaves it alone", async () => {
  await openAnnouncements();
  const reads = vi.spyOn(dbManager, "runReadQuery");
  await insert("Note", [{ id: idOf("note") }]);
  // Forgets the reads made up to the end of the insert. Only those in the two seconds after it
  // count.
  reads.mockClear();
  await time.advance(2000);
  expect(reads).not.toHaveBeenCalled();
});

test("who keeps following a table is told once of each change, and of no other table", async () => {
  const tell = vi.fn();
  close = SyncSubscriptionRegistry.subscribe("notes", () => ["Note"], tell);
  for (const table of ["Note", "Announcement", "Note"] as const) {
    // The number of calls so far keeps the ids apart: "Note 0", "Announcement 1", "Note 1".
    // Without it the second note would have the id of the first.
    await insert(table, [{ id: idOf(`${table} ${tell.mock.calls.length}`) }]);
    await time.advance(2000);
  }
  expect(tell).toHaveBeenCalledTimes(2);
});

test("what is written while a query reads is read too", async () => {
  const titles = await openAnnouncements();
  await announce("First");
  const held = deferred<void>();
  const { read } = dbManager.connections;
  // Taken before the spy replaces it. A call to the spied method from inside would count as a
  // second read.
  const runQuery = read.runQuery.bind(read);
  const reading = vi.spyOn(read, "runQuery").mockImplementationOnce(async (...query) => {
    const rows = await runQuery(...query);
    // The rows are fetched first and handed over late, so this answer lacks what is written in
    // between.
    await held.promise;
    return rows;
  });
  await time.advance(2000);
  await vi.waitFor(() => expect(reading).toHaveBeenCalledOnce());
  await announce("Second");
  await time.advance(2000);
  // The pause after the second write is over, but the held read hasn't delivered. Once released,
  // its rows are out of date, and both titles must still appear without another write.
  expect(titles()).toEqual([]);
  held.resolve();
  await vi.waitFor(() => expect(titles()).toEqual(["First", "Second"]));
});

test("a screen that rested shows what it had until it is read again, whatever the store has dropped", async () => {
  await createList(await addTemplate("Opening", [{ name: "Door" }], { shareAll: 1 }));
  const observer = observe(listsQuery, {});
  const isRead = () => vi.waitFor(() => expect(observer.getResult().loading).toBe(false));
  // Keeps the observer's result while nobody subscribes. The subscription beside it can then end,
  // which is how the screen comes to rest.
  const end = observer.keep();
  const rest = observer.subscribe(() => {});
  await isRead();
  const { data } = observer.getResult();
  const [list] = (data as ListInstancesContainerQuery$data).listInstances ?? [];
  const readRow = () => localEnvironment.lookup(getSingularSelector(listRow, list) as SingularReaderSelector);
  const row = readRow();
  rest();
  // Empties the store of all records, so whatever is shown from here until the next read can't
  // come from them.
  (localEnvironment.getStore().getSource() as MutableRecordSource).clear();
  await dbManager.connections.write.runQuery("UPDATE ListInstance SET instanceTitle = 'Closing'");

  expect(readRow().data).toEqual(row.data);
  const follow = vi.fn();
  const following = localEnvironment.subscribe(readRow(), follow);
  const leave = observer.subscribe(() => {});
  close = () => [following.dispose(), leave(), end()];
  // The very same object as before, not an equal one: coming back shows the old answer first, and
  // the new title arrives with the read.
  expect(observer.getResult().data).toBe(data);
  await isRead();
  expect(observer.getResult().data).toMatchObject({ listInstances: [{ instanceTitle: "Closing" }] });
  // One call for the whole return, with the old fields and the new title. A call in between with
  // missing data would break this.
  expect(follow).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ data: { ...(row.data as object), instanceTitle: "Closing" } }),
  );
  expect(readRow().data).toHaveProperty("instanceTitle", "Closing");
});
