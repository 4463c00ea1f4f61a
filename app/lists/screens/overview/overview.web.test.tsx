/*
 * Draws the whole lists area in a real browser and uses it as a person would, by roles and
 * accessible names. Each test calls `open`, which sets the size of the window and draws the area
 * at a path; `findLists` then answers the local queries from `lists`, while `network` answers for
 * the server. A test changes what is stored by assigning `lists` anew and calling `changeRows`.
 * Sign-in, connection, position and settings are changed through the screen's helpers and store
 * while the area stays drawn.
 */
import { flushSync } from "react-dom";
import { commitLocalUpdate } from "relay-runtime";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { darkTheme, lightTheme } from "../../../components";
import { NETWORK_STATUS } from "../../../core/constants";
import { getId, toGlobalId } from "../../../core/globalId";
import { setAppLanguage } from "../../../core/languages";
import { fromSeconds, now, nowInSeconds } from "../../../core/time";
import { dbManager } from "../../../database";
import { DeviceAccessLists } from "../../../database/entities/company";
import { localEnvironment } from "../../../graphql/client";
import { closeList } from "../../../items/navigation/openList";
import { updateSelectedPersonToAssignTo } from "../../../items/state/lists";
import { DeviceMode, updateItems } from "../../../state/auth/deviceAuth";
import { selectLanguageSettings, updateCompanyLanguages, updateCurrentLanguages } from "../../../state/i18n";
import { updateListsSetting, updateSetting } from "../../../state/settings/deviceSettings";
import { updateSyncItem } from "../../../state/syncInfo";
import { updateGeolocationInfo } from "../../../state/system";
import { failing, type Fields } from "../../../testing/answers";
import { testItem } from "../../../testing/checklist";
import { stopClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import Lists from "../Lists";

/**
 * Vitest moves `vi.mock` above the imports, so what its factories use has to be created by
 * `vi.hoisted`, or it wouldn't exist yet.
 */
const { drawRing, permission } = vi.hoisted(() => ({
  permission: { tell: (_permission: string): void => {} },
  drawRing: vi.fn<(progress: number) => void>(),
}));
vi.mock("../../../platform/position", () => ({
  position: {
    // Keeps the subscriber's callback, so that a test can report a permission with
    // `permission.tell`. The function returned is for unsubscribing and does nothing.
    subscribePermission: (tell: (permission: string) => void) => ((permission.tell = tell), () => {}),
  },
}));
vi.mock("../../../components/ProgressRing", () => ({
  // Draws nothing but records each call with its progress, which shows how often a row was drawn.
  ProgressRing: ({ progress }: { readonly progress: number }) => {
    drawRing(progress);
    return null;
  },
}));

interface TestList extends Fields {
  readonly id: string;
}

/**
 * Isn't set back between tests, so no two lists made here share an id.
 */
let count = 0;

/** A list without a deadline, shared with everybody, with two of three items done. */
const testList = (title: string, { listTemplate, ...more }: Fields = {}): TestList => ({
  id: toGlobalId("ListInstance", `overview${(count += 1)}`),
  incompleteCount: 1,
  lateCount: 1,
  onTimeCount: 1,
  ...more,
  listTemplate: { title, canShareAll: true, listType: "TASK", ...(listTemplate as Fields | undefined) },
});

const HOUR = 3600;
const TABLET = [1280, 800] as const;
const PHONE = [390, 844] as const;

/**
 * Set by `open`, so a test has to await that before it uses the screen.
 */
let overview: TestScreen;
let lists: readonly TestList[];
/**
 * Stands in for the local query of lists, and keeps the filters it was called with.
 */
const findLists = vi.fn<(_: { readonly filter: Fields }) => unknown>();
const network = fakeNetwork();

const open = async (path: string, size: readonly [number, number] = TABLET) => {
  // The size is set before drawing, since the layout of a phone differs from that of a tablet.
  await page.viewport(...size);
  overview = drawScreen(<Lists />, { path, answers: { listInstances: findLists, listTemplates: [] } });
};

beforeEach(() => {
  lists = [testList("Opening"), testList("Closing")];
  // The function reads `lists` when it is called, so a test can assign new ones without replacing
  // the mock. The reset also removes the calls and answers of the test before.
  findLists.mockReset().mockImplementation(() => lists);
});

/**
 * Matches part of the name, because a row's accessible name goes on with its state, such as "2/3
 * done". The title has to come directly after "List: ".
 */
const row = (title: string) => page.getByRole("button", { name: `List: ${title}`, exact: false });
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
const heading = (name: string) => page.getByRole("heading", { name, exact: true });
/**
 * The filter of the latest local query, or undefined if there was none.
 */
const lastFilter = () => findLists.mock.lastCall?.[0].filter;

test("any path of the area that nobody knows leads to all lists; an open list has a phone to itself", async () => {
  await open("/lists/anything", PHONE);
  await expect.element(heading("All lists")).toBeVisible();
  await row("Closing").click();
  await expect.element(heading("All lists")).not.toBeInTheDocument();
  await expect.element(row("Closing")).not.toBeInTheDocument();
  // There is no answer for a single list here, so the opened one isn't found. This is enough to
  // tell that the phone shows it in place of the column.
  await expect.element(heading("Sorry, record not found.")).toBeVisible();
  overview.store.history.goBack();
  // Going back has to put the focus on the row that was opened, so that someone using a keyboard
  // goes on from there.
  await expect.element(row("Closing")).toHaveFocus();
});

test("the categories lead to what is one's own only after a sign-in", async () => {
  await open("/lists/main");
  await press("My lists");
  await expect.element(heading("My lists locked.")).toBeVisible();
  // Locked means that the lists aren't even asked for, not just that they are hidden.
  expect(findLists).not.toHaveBeenCalled();
  // Emptied before the sign-in, because that sets off the first query.
  lists = [];
  overview.signIn();
  await expect.element(heading("Nothing is assigned to you")).toBeVisible();
  expect(lastFilter()).toMatchObject({ mode: "MINE" });
  await press("Back button");
  await expect.element(page.getByRole("button", { name: "Manage lists" })).toBeVisible();
});

const LOGIN_TEXT = "You must first log in with your PIN to your lists.";

test("while nobody is signed in, nothing to do is told only where no list waits for a sign-in", async () => {
  const shared = lists;
  let locked = [testList("Kitchen")];
  // Two queries are told apart by their filter: `isShareAll: false` asks for lists that wait for a
  // sign-in, any other filter for those that can be seen.
  findLists.mockImplementation(({ filter }) => (filter.isShareAll === false ? locked : lists));
  lists = [];
  await open("/lists/listInstances?mode=ALL");
  await expect.element(heading(LOGIN_TEXT)).toBeVisible();
  lists = shared;
  await overview.changeRows();
  await expect.element(row("Closing")).toBeVisible();
  // With a list in the column, the text that was a heading before is now a button, and it opens
  // the dialog for signing in.
  await press(LOGIN_TEXT);
  await expect.element(page.getByRole("dialog")).toBeVisible();
  await press("Close");

  // With no locked list left the hint goes. Once the shared lists are gone too, the column may say
  // that there is nothing to do.
  locked = [];
  await overview.changeRows();
  await expect.element(page.getByText(LOGIN_TEXT)).not.toBeInTheDocument();
  lists = [];
  await overview.changeRows();
  await expect.element(heading("Nothing to do right now")).toBeVisible();
});

test("whoever is signed out of their own lists leaves all lists to the next person, and the open one open", async () => {
  await open("/lists/listInstances?mode=MINE");
  overview.signIn();
  await row("Closing").click();
  // Signing out moves the column from the person's own lists to all lists, but leaves the opened
  // list marked.
  overview.signOut();
  await expect.element(heading("All lists")).toBeVisible();
  await expect.element(row("Closing")).toHaveAttribute("aria-current", "page");
  // Closed before the next person signs in, to see that neither the list nor the previous person's
  // choice of lists comes back.
  closeList(overview.store.history);
  overview.signIn(ben);
  await expect.element(row("Closing")).not.toHaveAttribute("aria-current");
  await expect.element(heading("All lists")).toBeVisible();
});

test("whoever has left since they were chosen gets nothing assigned any more", async () => {
  await open("/lists/listInstances?mode=MANAGE");
  overview.answers.people = [ana, ben];
  overview.signIn();
  await press("Assign To: Select a person");
  await page.getByRole("radio", { name: "Adler, Ben" }).click();
  await expect.element(page.getByRole("button", { name: "Assign To: Adler, Ben" })).toBeVisible();
  // The person chosen is now missing from the stored people. Once the rows are read again, the
  // choice has to be gone.
  overview.answers.people = [ana];
  await overview.changeRows();
  await expect.element(page.getByRole("button", { name: "Assign To: Select a person" })).toBeVisible();
});

/** Makes this somebody's own device, which opens lists only near the location. */
const limitToLocation = () => {
  const { dispatch } = overview.store;
  dispatch(updateItems({ deviceMode: DeviceMode.Personal }));
  dispatch(updateListsSetting("deviceAccessLists", DeviceAccessLists.AccessWithGeofence));
  // Allows one circle around LOCATION. A test still has to report a permission or a position
  // before the device counts as being there.
  dispatch(updateSetting("geoLocations", [{ latitude: LOCATION, longitude: 13.4, radius: 100 }]));
};
const moveTo = (latitude: number) =>
  overview.store.dispatch(updateGeolocationInfo({ latitude, longitude: 13.4, accuracy: 5 }));
/**
 * Declared below the function that uses it, which works because the function is called later,
 * within a test.
 */
const LOCATION = 52.52;
/**
 * About nine kilometres north of LOCATION, far outside the radius.
 */
const HOME = 52.6;

test("a personal device shows lists only where it may, and even there one's own only after a sign-in", async () => {
  await open("/lists/listInstances?mode=MINE");
  limitToLocation();
  // Until the permission is known the area shows progress, and doesn't claim yet that access is
  // required.
  await expect.element(page.getByRole("progressbar")).toBeVisible();
  await expect.element(heading("Location access required.")).not.toBeInTheDocument();
  permission.tell("denied");
  await expect.element(heading("Location access required.")).toBeVisible();
  permission.tell("granted");
  // A permission alone isn't enough: without a position nobody can tell whether the device is
  // near.
  await expect.element(heading("Location unknown.")).toBeVisible();
  moveTo(HOME);
  await expect.element(heading("Location restricted")).toBeVisible();
  // The history has its own message away from the location, here for a person who isn't signed in.
  overview.store.history.push("/lists/listInstances?dateRange=TODAY&mode=ALL");
  await expect.element(heading("List history locked.")).toBeVisible();
  overview.store.history.goBack();
  moveTo(LOCATION);
  // Being at the right place lifts the first lock, and the one for the sign-in appears behind it.
  await expect.element(heading("My lists locked.")).toBeVisible();
  overview.signIn();
  await expect.element(row("Closing")).toBeVisible();
  permission.tell("denied");
  await expect.element(heading("Location access required.")).toBeVisible();
  // Unlike "denied", this state doesn't lock the lists, as the position reported before still
  // holds.
  permission.tell("unasked");
  await expect.element(row("Closing")).toBeVisible();
});

test("what is late in today's history can only be read at home, and what was typed on the way there is saved", async () => {
  // The history is read from the server, while the opened list comes from the local answers set
  // below.
  network.answer = graphQLServer({ listInstances: () => lists });
  await open("/lists/main");
  const itemResults = [
    testItem("lights", "CHECKMARK", "Lights are off"),
    testItem("remarks", "SHORT_ENTRY", "Remarks"),
  ];
  Object.assign(overview.answers, { listInstance: { ...lists[1], itemResults } });
  overview.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  overview.signIn();
  limitToLocation();
  moveTo(HOME);
  await press("Today");
  await row("Closing").click();
  const lights = page.getByRole("checkbox", { name: "Lights are off" });
  // Away from the location the list of today can be opened, but its items can't be changed.
  await expect.element(lights).toBeDisabled();

  moveTo(LOCATION);
  await expect.element(lights).toBeEnabled();
  await page.getByRole("textbox", { name: "Remarks" }).fill("The back door sticks");
  // Leaves the location right after typing, without submitting or leaving the field. The text has
  // to be saved even though the items become disabled.
  moveTo(HOME);
  await expect.element(lights).toBeDisabled();
  // Polls because the write may come a little later. The nested array demands exactly one write
  // with the one item that was changed.
  await expect
    .poll(() => overview.writes.map(({ input }) => input.itemResults))
    .toMatchObject([[{ itemResultId: "remarks", resultText: "The back door sticks" }]]);

  // The limit holds for a personal device. Once the device is shared, the items can be changed
  // even at this distance.
  overview.store.dispatch(updateItems({ deviceMode: DeviceMode.Shared }));
  await expect.element(lights).toBeEnabled();
});

test("a list whose items are all answered says that it is not submitted, as does food that was measured", async () => {
  const process = { id: "soup", currentStateNumber: 1, totalStatesCount: 2 };
  lists = [
    testList("Full", { incompleteCount: 0 }),
    testList("Soup", { listTemplate: { listType: "LOG" }, workflowInstance: process }),
  ];
  await open("/lists/listInstances?mode=ALL");
  await expect.element(row("Full")).toHaveAccessibleName(/2\/2 done, Not submitted/);
  await expect.element(row("Full").getByText("Not submitted")).toBeVisible();
  await expect.element(row("Soup")).toHaveAccessibleName(/Step 1\/2, Not submitted/);
});

test("days, and how long until then, are told in the language of whoever signs in", async () => {
  // 102 hours are four days and six hours, told as "4d".
  lists = [testList("Inventory", { deadlineTimestamp: nowInSeconds() + 102 * HOUR })];
  await open("/lists/listInstances?mode=ALL");
  await expect.element(row("Inventory")).toHaveAccessibleName(/in 4d/);
  // Registered before the language changes, so that English comes back for later tests even if
  // this one fails.
  onTestFinished(() => setAppLanguage("en"));
  await setAppLanguage("es");
  await expect.element(page.getByRole("button", { name: /^Lista: Inventory.*en 4 días/ })).toBeVisible();
  await expect.element(heading(now().add(4, "day").format("dddd, MMM D"))).toBeVisible();
});

test("lists can be read in another language of the company", async () => {
  await open("/lists/listInstances?mode=ALL");
  overview.store.dispatch(updateCompanyLanguages(["en", "es", "pt-BR"]));
  overview.store.dispatch(updateCurrentLanguages(["en"]));
  await press("Options for all lists");
  await expect.element(page.getByRole("radio", { name: "English", exact: false })).toBeChecked();
  await expect.element(page.getByRole("radio", { name: "Language 1", exact: false })).toBeVisible();
  await page.getByRole("radio", { name: "Español", exact: false }).click();
  // The choice is stored as a manual one, apart from the current languages set above.
  expect(selectLanguageSettings(overview.store.getState()).manual).toBe("es");

  // She reads lists in two languages. Only the second can be chosen, so her own one isn't offered.
  overview.signIn({ id: "ana", firstName: "Ana", language: "en", preferredLanguage: "es" });
  overview.store.dispatch(updateSetting("parallelTranslationsEnabled", true));
  await expect.element(page.getByRole("radio", { name: "Español", exact: false })).not.toBeInTheDocument();
  await expect.element(page.getByRole("radio", { name: "English", exact: false })).toBeVisible();
  // Closes the options and waits until the last radio button is gone, so the test ends with the
  // panel closed.
  await press("Close");
  await expect.element(page.getByRole("radio").first()).not.toBeInTheDocument();
});

test("by keyboard a list opens and marks its row", async () => {
  await open("/lists/listInstances?mode=ALL");
  await expect.element(row("Opening")).toBeVisible();
  // Puts the focus on the row directly, so that Enter is what opens the list and no click is
  // involved.
  row("Opening").element().focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(row("Opening")).toHaveAttribute("aria-current", "page");
  // The next stop after the opened row is the next row, so opening a list leaves the focus in the
  // column.
  await userEvent.tab();
  await expect.element(row("Closing")).toHaveFocus();
});

test("only the row that has changed is drawn again, and a submitted list leaves at once", async () => {
  await open("/lists/listInstances?mode=ALL");
  await expect.element(row("Closing")).toBeVisible();
  // Forgets the calls from the first drawing, so that what is counted below comes from the change
  // alone.
  drawRing.mockClear();
  // Just the first list is replaced. One item late and two on time make 3 of 3, a progress of 1.
  lists = lists.map((list, index) => (index === 0 ? { ...list, incompleteCount: 0, onTimeCount: 2 } : list));
  await overview.changeRows();
  await expect.element(page.getByText("3/3")).toBeVisible();
  // A single call with 1 means that the ring of "Closing" wasn't drawn again.
  expect(drawRing.mock.calls).toEqual([[1]]);

  // Writes the completion straight into Relay's local store, without `changeRows`. The row has to
  // leave because of the record itself, before any new answer to the query.
  commitLocalUpdate(localEnvironment, (records) =>
    records.get(lists[0]?.id ?? "")?.setValue(nowInSeconds(), "completionTimestamp"),
  );
  await expect.element(row("Opening")).not.toBeInTheDocument();
});

test("lists that could not be read never pass for none", async () => {
  findLists.mockImplementation(failing("disk I/O error"));
  await open("/lists/listInstances?listFolderId=unread&mode=ALL");
  await expect.element(heading("Something went wrong")).toBeVisible();
  await press("View details");
  await expect.element(page.getByText("disk I/O error", { exact: false })).toBeVisible();
  await press("Close");
  // Takes the place of the failing answer, so that loading again succeeds with no lists. Only then
  // may the column say that there is nothing to do.
  findLists.mockReturnValue([]);
  await press("Reload data");
  await expect.element(heading("Nothing to do right now")).toBeVisible();
});

test("past days come from the server, and say so without a connection", async () => {
  await open("/lists/main");
  const setConnection = (status: string) =>
    overview.store.dispatch(updateSyncItem("connectivityStatus", status as "none"));
  // Goes offline before the history is opened, so that the first attempt already meets the missing
  // connection.
  setConnection(NETWORK_STATUS.NONE);
  overview.signIn();
  await press("Yesterday");
  await expect.element(heading("You're offline")).toBeVisible();

  // The server's answer is in place before the connection returns, since the lists are then loaded
  // without a further press.
  network.answer = graphQLServer({ listInstances: () => lists });
  setConnection(NETWORK_STATUS.WIFI);
  await expect.element(row("Closing")).toBeVisible();
  await expect.element(heading("Yesterday's history")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Create list" })).not.toBeInTheDocument();
});

test("today's history that is left open over night goes on with the new day", async () => {
  // The clock is stopped before anything is drawn, so that the days asked for are known and no
  // real time passes.
  const time = stopClock();
  const days: string[] = [];
  network.answer = graphQLServer({
    listInstances: ({ filter }: { readonly filter: Fields }) => {
      // Notes the start of the span in each request to the server, which tells which day was asked
      // for.
      days.push(fromSeconds(Number(filter.displayAfterTimestamp)).format("MMM D, HH:mm"));
      return lists;
    },
  });
  await open("/lists/main");
  overview.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  overview.signIn();
  await press("Today");
  await row("Closing").click();
  // Sets the clock to the coming midnight, then lets a minute pass so that timers which wait for
  // the new day can run.
  time.set(now().add(1, "day").startOf("day").valueOf());
  await time.advance(60_000);
  // Exactly two requests are expected, one for each day. The list opened the day before stays
  // marked.
  await expect.poll(() => days).toEqual(["Mar 11, 00:00", "Mar 12, 00:00"]);
  await expect.element(row("Closing")).toHaveAttribute("aria-current");
});

test("today's history shows what this device has not sent yet", async () => {
  const [list] = lists;
  if (!list) throw new Error("There is no list");
  // The server knows of no item done, while the local list has two of three done. The row
  // therefore tells which of the two was used.
  network.answer = graphQLServer({ listInstances: () => [{ ...list, incompleteCount: 3, onTimeCount: 0 }] });
  await open("/lists/main");
  // Makes the device's database report this list as not sent yet. It holds the plain id, whereas
  // the filter checked at the end has the global one.
  vi.spyOn(dbManager, "runReadQuery").mockResolvedValue([{ itemId: getId(list.id) }]);
  overview.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  overview.signIn();
  await press("Today");
  await expect.element(row("Opening")).toHaveAccessibleName(/2\/3 done/);
  // The local query asks for the unsent list alone, whether completed or not.
  expect(lastFilter()).toMatchObject({ completionStatus: "BOTH", listInstances: [list.id] });
});

test.each([TABLET, PHONE])(
  "at %i by %i each state of a row can be read in light and dark",
  async (...size) => {
    // A process whose check succeeds below 5, measured in °C. The row joins the two as "5°C",
    // which is looked for below.
    const process = (status: string | null) => ({
      listTemplate: { listType: "LOG" },
      workflowInstance: {
        status,
        currentStateNumber: 1,
        totalStatesCount: 3,
        workflow: { unit: { name: "°C" } },
      },
      workflowStateInstance: {
        conditions: [{ resolutionType: "SUCCESS", operator: "LESS_THAN", expectedResult: 5 }],
      },
    });
    // Hides the imported `now` within this test; here it is a number of seconds.
    const now = nowInSeconds();
    const person = { id: "p", firstName: "Ben", lastName: "Adler" };
    // One list for each look of a row: late with corrective actions, due soon and assigned, due
    // much later under a title of its own, and processes that are running, failed, or failed with
    // a deadline still ahead.
    lists = [
      testList("Late", { deadlineTimestamp: now - HOUR, correctiveActions: [{ id: "1" }, { id: "2" }] }),
      testList("Soon", { deadlineTimestamp: now + 600, assignedPerson: person }),
      testList("Later", { deadlineTimestamp: now + 20 * HOUR, instanceTitle: "Terrace" }),
      testList("Soup", process(null)),
      testList("Rice", process("FAIL")),
      testList("Chicken", { ...process("FAIL"), deadlineTimestamp: now + 600 }),
    ];
    await open("/lists/listInstances?mode=ALL", size);
    await expect.element(row("Soup")).toBeVisible();
    await expect.element(page.getByText("5°C")).toBeVisible();
    await expect.element(row("Late")).toHaveAccessibleName(/Late, .*2\/3 done, 2 corrective actions$/);
    await expect.element(row("Soon")).toHaveAccessibleName(/done, Ben Adler$/);
    await expect.element(page.getByText("Process failed").first()).toBeVisible();
    // A list's own title comes first, with that of its template in brackets.
    await expect.element(page.getByText("Terrace (Later)")).toBeVisible();
    for (const theme of [lightTheme, darkTheme]) {
      // Applies the theme before going on, so that the search for flaws doesn't look at the
      // previous colours.
      flushSync(() => overview.show(theme));
      expect(await findFlaws(overview.place)).toEqual([]);
    }

    overview.store.dispatch(updateSelectedPersonToAssignTo({ ...person, roles: [] }));
    // Choosing a person changes nothing in the column of all lists; it matters where lists are
    // managed.
    await expect.element(row("Soon")).toBeVisible();
    overview.signIn();
    overview.store.history.push("/lists/listInstances?mode=MANAGE");
    // This list already belongs to the person chosen, so it can't be assigned to them. The message
    // takes the place of its button, which is why the row is no longer found by its role.
    await expect.element(page.getByText("Can't assign to Ben, Adler")).toBeVisible();
    await expect.element(row("Soon")).not.toBeInTheDocument();
  },
);
