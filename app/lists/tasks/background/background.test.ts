/*
 * Runs the background sagas of the lists against a test database, a dynamic store and a clock that
 * the tests move by hand. The first tests start `listsSettingsSaga`, advance the time and look at
 * the displayed ids, the sounds and the spoken texts; the last ones start `listGeneration` and
 * look at the stored queue and the lists made. The setup order matters: the device row must exist
 * and the device must be signed in before `hydrateSettings` reads the settings.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { noteActivity } from "../../../core/application/activity";
import { toGlobalId } from "../../../core/globalId";
import { STORAGE_KEY } from "../../../core/storageKeys";
import { connectStore } from "../../../core/store/bridge";
import { createDynamicStore, type DynamicStore } from "../../../core/store/dynamicStore";
import { dbManager } from "../../../database";
import { listsReducer, refreshListInstancesDisplay } from "../../../items/state/lists";
import { changeList } from "../../../listEngine";
import { testAppState } from "../../../platform/appState/index.node";
import { keyValue } from "../../../platform/keyValue";
import { testSounds } from "../../../platform/sound/index.node";
import { testSpeech } from "../../../platform/speech/index.node";
import { hydrateSettings } from "../../../settings/tasks/hydrateSettings";
import {
  deviceAuthReducer,
  deviceAuthResponse,
  DeviceMode,
  updateItems,
} from "../../../state/auth/deviceAuth";
import { personAuthReducer, userLoginDone } from "../../../state/auth/personAuth";
import {
  type DeviceListsSettings,
  deviceSettingsReducer,
  updateListsEarly,
  updateListsSettings,
} from "../../../state/settings/deviceSettings";
import { reset } from "../../../state/startup";
import { syncInfoReducer, updateSyncItem } from "../../../state/syncInfo";
import { driveClock } from "../../../testing/clock";
import { addTemplate, Checkmark, createList } from "../../../testing/lists.node";
import { insert, leaveLocation, openLocation, PERSON, query } from "../../../testing/location.node";
import { idOf } from "../../../testing/people";
import { enqueueListGenerationJobs } from "../../state/listGeneration";
import { listGeneration } from "./listGeneration";
import { listsSettingsSaga } from "./listsSettingsSaga";

/**
 * Unix seconds, as in the timestamps of the lists. The clock counts milliseconds, hence the factor
 * of 1000 wherever it is set.
 */
const NOW = 1_800_000_000;
const onUncaughtError = vi.fn();
const time = driveClock(NOW * 1000);
let store: DynamicStore;
let template: string;

beforeEach(async () => {
  await openLocation();
  // `hydrateSettings` takes the settings from this row, so the display alert is on in each test
  // unless a test switches it off.
  await insert("Device", [
    { id: idOf("dev"), companyId: idOf("co"), tasksDisplayAlert: 1, tasksDisplaySpokenText: "New list" },
  ]);
  template = await addTemplate("opening", [{ name: "gas", type: Checkmark }], { shareAll: 1 });
  const reducers = {
    deviceAuth: deviceAuthReducer,
    deviceSettings: deviceSettingsReducer,
    lists: listsReducer,
    personAuth: personAuthReducer,
    syncInfo: syncInfoReducer,
  };
  store = createDynamicStore({ reducers, middleware: [], onUncaughtError });
  connectStore({ ...store, onAction: () => () => {} });
  store.dispatch(deviceAuthResponse({ locationId: idOf("loc"), deviceId: idOf("dev") }));
  await hydrateSettings();
});
afterEach(async () => {
  store.dispatch(reset());
  // An error that escapes a saga does not fail a test by itself, so this is checked after each
  // one.
  expect(onUncaughtError).not.toHaveBeenCalled();
  await keyValue.clear();
  await leaveLocation();
});

const state = () => store.getState();
const set = (settings: Partial<DeviceListsSettings>) => store.dispatch(updateListsSettings(settings));
/**
 * A list is on display from the start unless `more` sets another time.
 */
const addList = (more: object = {}) => createList(template, { displayTimestamp: NOW, ...more });

test("each list is told of once, when it is displayed; at the start all count as new", async () => {
  const first = await addList();
  // Not on display until 60 seconds after the start, so the first look finds one list and one
  // sound.
  await addList({ displayTimestamp: NOW + 60 });
  store.runTask(listsSettingsSaga);
  await time.advance(1000);
  expect(state().lists.displayListInstanceIds).toEqual([toGlobalId("ListInstance", first)]);
  expect(testSounds.take()).toEqual(["airplane_chime.mp3"]);
  expect(testSpeech.take()).toEqual([]);

  set({ tasksDisplaySpokenTextEnabled: true, tasksDisplaySoundIndex: 7 });
  // The clock is now at NOW + 46, still before the second list, and the first has had its alert.
  // The next 30 seconds lead to NOW + 76, past its time at NOW + 60.
  await time.advance(45_000);
  expect(testSounds.take()).toEqual([]);
  await time.advance(30_000);
  expect([testSounds.take(), testSpeech.take()]).toEqual([["pager.mp3"], ["New list"]]);
  expect(state().lists.displayListInstanceIds).toHaveLength(2);
  expect(state().deviceSettings.lists.tasksDisplayAlertListInstances).toHaveLength(2);

  // There is no sound with this index. The alert is then silent as a whole, spoken text included,
  // but the list is still displayed.
  set({ tasksDisplaySoundIndex: 99 });
  await addList();
  // Asks for a new reading at once; advancing by 0 shows that no timer is needed for it.
  store.dispatch(refreshListInstancesDisplay());
  await time.advance(0);
  expect([testSounds.take(), testSpeech.take()]).toEqual([[], []]);
  expect(state().lists.displayListInstanceIds).toHaveLength(3);
});

test.each([
  [
    "a shared device alerts to lists of everybody and of roles",
    DeviceMode.Shared,
    null,
    ["everybody", "role"],
  ],
  ["it does to those of whoever is signed in, too", DeviceMode.Shared, PERSON, ["everybody", "role", "own"]],
  ["somebody's own device alerts to what they see", DeviceMode.Personal, PERSON, ["everybody", "own"]],
])("%s", async (_name, deviceMode, personId, expected) => {
  // The keys carry quotes because the settings store the ids of alerted lists that way.
  const names = new Map([[`'${await addList()}'`, "everybody"]]);
  await insert("Group", [{ id: idOf("kitchen"), active: 1 }]);
  await insert("ListPermission", [{ listId: idOf("role"), groupId: idOf("kitchen"), permissionType: 1 }]);
  // Adds a list assigned to nobody whose template is open to a group, one assigned to `PERSON`,
  // and one assigned to somebody else. The last must not be called for in any of the three cases.
  for (const [name, assignedId] of Object.entries({ role: null, own: PERSON, other: idOf("ben") })) {
    await addTemplate(name, [{ name, type: Checkmark }]);
    const list = await createList(idOf(name), { displayTimestamp: NOW });
    await changeList(dbManager.connections.write, list, { assignedId });
    names.set(`'${list}'`, name);
  }
  store.dispatch(updateItems({ deviceMode }));
  if (personId) store.dispatch(userLoginDone({ id: toGlobalId("Person", personId) }));
  store.runTask(listsSettingsSaga);
  await time.advance(1000);
  // Several lists that appear together share one sound.
  expect(testSounds.take()).toHaveLength(1);
  const told = state().deviceSettings.lists.tasksDisplayAlertListInstances.map((id) => names.get(id));
  expect(new Set(told)).toEqual(new Set(expected));
  // The column itself leaves out what the person may not see.
  expect(state().lists.displayListInstanceIds).toHaveLength(names.size);
});

test("a list that comes from elsewhere is displayed before the next turn", async () => {
  store.runTask(listsSettingsSaga);
  await time.advance(1000);
  // No action asks for a refresh here, so the saga has to notice the new list by itself, within
  // two seconds.
  await addList();
  await time.advance(2000);
  expect(state().lists.displayListInstanceIds).toHaveLength(1);
  expect(testSounds.take()).toHaveLength(1);
});

test("a list that is due soon sounds until somebody touches the device, and again when it has got more time", async () => {
  store.runTask(listsSettingsSaga);
  await time.advance(1000);
  set({ tasksDisplayAlert: false, tasksDueAlert: true, tasksDueRepeatConfig: 1, tasksDueSoundIndex: 2 });
  set({ tasksDueSpokenText: "Due", tasksDueSpokenTextEnabled: true });
  // The clock stands at NOW + 1, so this is the moment that the next 30 seconds lead to.
  const at = NOW + 31;
  // One second beyond a window of 15 minutes at that moment: the window ends at NOW + 931 and the
  // deadline is NOW + 932. Thirty seconds later the window reaches NOW + 961 and the list is due.
  const list = await addList({ deadlineTimestamp: at + 15 * 60 + 1 });
  // This deadline has passed by one second at that moment, and a list that is already late gets no
  // alert.
  await addList({ deadlineTimestamp: at - 1 });
  await time.advance(30_000);
  expect(testSounds.take()).toEqual([]);
  await time.advance(30_000);
  // The text is still missing because the sound repeats, and speech waits for its end.
  expect([testSounds.take(), testSpeech.take()]).toEqual([["alarm1.mp3"], []]);
  noteActivity();
  await time.advance(0);
  expect(testSpeech.take()).toEqual(["Due"]);
  // The list is still within the window, but its id is stored as told, so it stays quiet.
  await time.advance(60_000);
  expect(testSounds.take()).toEqual([]);

  // The deadline moves to NOW + 4532, outside the window, which makes the saga forget that it told
  // of the list. At NOW + 3621 the window ends at NOW + 4521, just too early; a minute later it
  // reaches NOW + 4581 and the alert sounds again.
  await changeList(dbManager.connections.write, list, { deadline: at + 75 * 60 + 1 });
  await time.advance(3_500_000);
  expect(testSounds.take()).toEqual([]);
  await time.advance(60_000);
  expect(testSounds.take()).toEqual(["alarm1.mp3"]);
});

test("lists shown early are shown until that time, and not once it is switched off", async () => {
  await addList({ displayTimestamp: NOW + 100 });
  store.runTask(listsSettingsSaga);
  await time.advance(1000);
  const shown = async (shouldShowTasksListsEarly: boolean) => {
    // The list is displayed from NOW + 100, so a limit of NOW + 110 takes it in. The limit stays
    // set in the second call too, which shows that the switch alone decides.
    store.dispatch(updateListsEarly({ shouldShowTasksListsEarly, displayBeforeTimestamp: NOW + 110 }));
    store.dispatch(refreshListInstancesDisplay());
    await time.advance(0);
    return state().lists.displayListInstanceIds?.length;
  };
  // The calls run one after the other, each on the state that the one before has left.
  expect([await shown(true), await shown(false), await shown(true)]).toEqual([1, 0, 1]);
  await time.advance(120_000);
  // Somebody may have chosen a later time, which the device learns from the next sync.
  expect(state().deviceSettings.lists.shouldShowTasksListsEarly).toBe(true);
  // This sync is later than the limit of NOW + 110, so no later choice is still to come and the
  // early display may end.
  store.dispatch(updateSyncItem("lastSynced", NOW + 120));
  await time.advance(60_000);
  expect(state().deviceSettings.lists).toMatchObject({
    shouldShowTasksListsEarly: false,
    displayBeforeTimestamp: null,
  });
});

test("whoever wakes a device sees the lists of the new day, also where some were shown early", async () => {
  await addList({ displayTimestamp: NOW + 3600 });
  // The limit lies well before the list's own time, so the list is not shown early.
  store.dispatch(updateListsEarly({ shouldShowTasksListsEarly: true, displayBeforeTimestamp: NOW + 60 }));
  store.runTask(listsSettingsSaga);
  await time.advance(1000);
  expect(state().lists.displayListInstanceIds).toEqual([]);
  // Jumps an hour ahead, as when a device has slept. Advancing by 0 afterwards leaves the refresh
  // to the change to active, and the expired limit of NOW + 60 must not hide the list.
  time.set((NOW + 3600) * 1000);
  testAppState.set("active");
  await time.advance(0);
  expect(state().lists.displayListInstanceIds).toHaveLength(1);
});

test("a failing read ends no loop", async () => {
  // Each read fails until the mock is restored. The list added afterwards is found only if the
  // loops have outlived the errors.
  const read = vi.spyOn(dbManager, "runReadQuery").mockRejectedValue(new Error("disk error"));
  store.runTask(listsSettingsSaga);
  await time.advance(1000);
  read.mockRestore();
  await addList();
  await time.advance(30_000);
  expect(state().lists.displayListInstanceIds).toHaveLength(1);
});

/**
 * The title "broken" picks the template that has no items, for which no list can be made at first;
 * other titles use the working one.
 */
const request = (title: string, locationId = idOf("loc")) => ({
  locationId,
  authedPersonId: PERSON,
  input: { listTemplateId: toGlobalId("ListTemplate", title === "broken" ? idOf("gone") : template), title },
});
/**
 * Gives the titles in the order of the queue. A queue that was never stored counts as empty.
 */
const storedTitles = async () => {
  const text = await keyValue.get(STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE);
  return (JSON.parse(text ?? "[]") as { input: { title: string } }[]).map(({ input }) => input.title);
};
/**
 * Sorting by `rowid` gives the order in which the lists were inserted.
 */
const titles = async () =>
  (await query("SELECT instanceTitle FROM ListInstance ORDER BY rowid")).map((row) => row.instanceTitle);
/** Waits, since the first list loads the code that makes lists. */
const eventually = (check: () => Promise<void>) => vi.waitFor(check);

test("lists are made in the order in which they were asked for; what fails waits for the next start", async () => {
  // A queue left from an earlier run. The device is at `loc`, so the second request, for another
  // location, has to stay stored throughout.
  await keyValue.set(
    STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE,
    JSON.stringify([
      { ...request("stored"), jobId: "1" },
      { ...request("elsewhere", idOf("other")), jobId: "2" },
    ]),
  );
  await addTemplate("gone", []);
  store.dispatch(userLoginDone({ id: toGlobalId("Person", PERSON) }));
  const first = store.runTask(listGeneration);
  // The stored request comes before these three, and the failure of "broken" must not hold up
  // "two".
  store.dispatch(enqueueListGenerationJobs([request("one"), request("broken"), request("two")]));
  await eventually(async () => expect(await titles()).toEqual(["stored", "one", "two"]));
  await eventually(async () => expect(await storedTitles()).toEqual(["elsewhere", "broken"]));
  // Ends the first run, so that the next `runTask` acts as a new start of the application.
  first.cancel();

  // Gives the empty template an item, so that the request which failed before can now succeed.
  await insert("AdHocItemTemplate", [
    { itemTemplateId: idOf("gas"), listTemplateId: idOf("gone"), active: 1 },
  ]);
  store.runTask(listGeneration);
  await eventually(async () => expect(await storedTitles()).toEqual(["elsewhere"]));
  expect(await titles()).toEqual(["stored", "one", "two", "broken"]);
});

test("a request while the stored ones cannot be read takes nothing from them", async () => {
  const elsewhere = { ...request("elsewhere", idOf("other")), jobId: "1" };
  await keyValue.set(STORAGE_KEY.AD_HOC_LIST_GENERATION_QUEUE, JSON.stringify([elsewhere]));
  await addTemplate("gone", []);
  // Only the first read fails; later ones reach the stored queue again.
  const read = vi.spyOn(keyValue, "get").mockRejectedValueOnce(new Error("disk error"));
  store.runTask(listGeneration);
  // Makes sure that the failing read has happened before the request comes in.
  await eventually(async () => expect(read).toHaveBeenCalled());
  // A request that cannot be fulfilled stays in the queue, so the result shows both that it was
  // added and that the stored one was not overwritten.
  store.dispatch(enqueueListGenerationJobs([request("broken")]));
  await eventually(async () => expect(await storedTitles()).toEqual(["elsewhere", "broken"]));
});
