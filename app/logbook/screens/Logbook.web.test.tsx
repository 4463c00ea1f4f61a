/*
 * Runs the whole logbook screen in a browser, with made-up answers in place of a server and a
 * clock that the tests move. Most tests open the screen as Ben, act as a person would, and then
 * check the page, the filters that were asked for, or the writes that were made. Much of it is
 * about people who share a tablet: what somebody began must wait for them and must not reach the
 * next person.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { darkTheme, lightTheme } from "../../components";
import { selectRouteLocation } from "../../router";
import type { Fields } from "../../testing/answers";
import { driveClock, MORNING } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { findFlaws } from "../../testing/findFlaws";
import { forgetQueries } from "../../testing/forgetQueries";
import { ana, ben, cem } from "../../testing/people";
import { drawScreen, type TestScreen } from "../../testing/screen";
import Logbook from "./Logbook";

const time = driveClock();
/**
 * Notes have their times in seconds, the clock in milliseconds.
 */
const NOW = MORNING / 1000;
const DAY = 86_400;

/**
 * A flagged note by Ana with one comment by Ben. Nobody has read it yet, so opening it as Ben
 * leads to a receipt.
 */
const note = (id: string, body: string, createTimestamp: number): Fields => ({
  __typename: "Note",
  id,
  body,
  createTimestamp,
  isActive: true,
  flagType: "FLAGGED",
  author: { ...ana, profilePic: null },
  noteActions: [{ id: "comment", body: "They come at ten", author: ben, createTimestamp, flagType: "NONE" }],
  noteReaders: [],
});
/**
 * One is a minute old and one a day, so they stand under "Today" and "Yesterday".
 */
const fryer = note("fryer", "The fryer leaks", NOW - 60);
const hood = note("hood", "The hood is clean", NOW - DAY);

/**
 * Both are set anew by `open`, which each test has to call first.
 */
let screen: TestScreen;
let asked: Fields[];
const open = async (size: readonly [number, number], path = "/logbook") => {
  await page.viewport(...size);
  asked = [];
  // Keeps each filter for the tests to look at, but applies only the search text. Flag, read
  // status and dates don't change which notes come back.
  const notes = ({ filter }: { readonly filter: Fields }) => {
    asked.push(filter);
    return [hood, fryer].filter(({ body }) => String(body).includes(String(filter.searchString)));
  };
  const node = ({ id }: { readonly id: string }) => [hood, fryer].find((known) => known.id === id);
  screen = drawScreen(<Logbook />, { path, answers: { notes, node } });
  screen.signIn(ben);
};
/**
 * Advancing by 0 runs what is due already without moving the time on.
 */
const signOut = async () => {
  screen.signOut();
  await time.advance(0);
};
/**
 * The tablet has room for the list and an entry side by side, the phone for one of them.
 */
const TABLET = [1280, 800] as const;
const PHONE = [390, 844] as const;

const path = () => selectRouteLocation(screen.store.state).pathname;
const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * A locator looks for its element at each use, so one can serve all tests.
 */
const comment = page.getByRole("textbox", { name: "Comment" });
const search = page.getByRole("searchbox");

test.each([lightTheme, darkTheme])(
  "entries stand under their days, and one opens beside them",
  async (theme) => {
    await open(TABLET);
    screen.show(theme);
    await expect.element(page.getByText("Select an entry from the left.")).toBeVisible();
    const texts = () => screen.place.textContent;
    // One pattern checks the order too: each heading stands before its entry, and the newer day
    // comes first.
    await expect.poll(texts).toMatch(/Today.*The fryer leaks.*Yesterday.*The hood is clean/);
    await button(/The fryer leaks/).click();
    await expect.element(page.getByText("They come at ten")).toBeVisible();
    await expect.element(button(/The hood is clean/)).toBeVisible();
    expect(await findFlaws(screen.place)).toEqual([]);
    // Exactly one receipt is expected, for the entry that was opened. The other one was only seen
    // in the list.
    await expect
      .poll(() => screen.writes)
      .toMatchObject([{ name: "markNoteReadByPerson", input: { noteId: "fryer" }, personId: ben.id }]);
  },
);

test("older entries are read as people scroll to them", async () => {
  await open(PHONE);
  // The entries are a second apart, the newest first, so number 119 is the last one.
  const entries = Array.from({ length: 120 }, (_, at) => note(`${at}`, `Entry ${at}.`, NOW - at));
  // Gives only as many as the page asks for. The last entry can't appear until the page has asked
  // for more.
  screen.answers.notes = ({ first }: { readonly first: number }) => entries.slice(0, first);
  await screen.changeRows();
  await expect
    .poll(() => {
      // Each try scrolls to the last entry drawn so far, until the end of the list is reached.
      const last = button(/Entry/).elements().at(-1);
      last?.scrollIntoView();
      return last?.textContent;
    })
    .toContain("Entry 119.");
});

test("on a phone an open entry has the screen to itself, until somebody goes back", async () => {
  await open(PHONE);
  await button(/The fryer leaks/).click();
  await expect.element(comment).toBeVisible();
  await expect.element(button(/The hood is clean/)).not.toBeInTheDocument();
  await expect.element(button("Search")).not.toBeInTheDocument();
  await button("Back button").click();
  await expect.element(button(/The hood is clean/)).toBeVisible();
  // Going back also changes the address, not just what is drawn.
  expect(path()).toBe("/logbook");
});

test("a search waits for a pause in the typing, and closes an entry only when nobody writes there", async () => {
  await open(TABLET, "/logbook/fryer");
  await comment.fill("I call them");
  await button("Search").click();
  await search.fill("ho");
  // After 400 ms the first text still waits, and typing on starts the wait anew. So "ho" is never
  // asked for, and "hood" is after its own 500 ms.
  await time.advance(400);
  await search.fill("hood");
  await time.advance(500);
  await expect.element(button(/The fryer leaks/)).not.toBeInTheDocument();
  // Sets are compared, since the same search may be asked for more than once.
  expect(new Set(asked.map(({ searchString }) => searchString))).toEqual(new Set(["", "hood"]));
  // The entry is no longer in the list, but stays open for the comment that somebody is writing.
  await expect.element(comment).toHaveValue("I call them");

  // With the comment emptied nothing holds the entry open, and the next search closes it.
  await comment.fill("");
  await search.fill("walk-in");
  await time.advance(500);
  await expect.element(page.getByText("No matches found")).toBeVisible();
  expect(path()).toBe("/logbook");
});

test("a search that somebody leaves at once waits for them, and for nobody else", async () => {
  const kept = () => screen.store.getState().logbook.logbookFilter.logbookSearchStringFilter;
  await open(TABLET);
  await button("Search").click();
  await search.fill("hood");
  // The screen closes before the pause is over, and the search must be kept all the same.
  screen.close();
  await expect.poll(kept).toBe("hood");

  await open(TABLET);
  await button("Search").click();
  await search.fill("hood");
  await signOut();
  // Long enough for a search that still waited to arrive. It must not, as its writer has signed
  // out.
  await time.advance(500);
  await expect.element(page.getByText("Log in to access Logbook")).toBeVisible();
  expect(kept()).toBe("");
});

test("a reset also empties the search field, and the search doesn't come back with the next visit", async () => {
  await open(TABLET);
  await button("Search").click();
  await search.fill("hood");
  await time.advance(500);
  await button("Filter").click();
  await button("Reset").click();
  await button("Close").click();
  await expect.element(search).toHaveValue("");
  // Leaving keeps a search that was just typed, so this checks that the one from before the reset
  // isn't kept again.
  screen.close();
  await time.advance(0);
  expect(screen.store.getState().logbook.logbookFilter.logbookSearchStringFilter).toBe("");
});

test("a visit begins with all of the last sixty days, and what is chosen in the filter counts at once", async () => {
  await open(TABLET);
  const range = () => screen.store.getState().logbook.logbookFilter.logbookDateRange;
  const lastSixtyDays = range();
  // The clock stands at half past nine, so this is the start of the day.
  const midnight = NOW - 9.5 * 3600;
  // The range ends with the last second of today: midnight plus 86,400 seconds, less one.
  const all = { createBeforeTimestamp: midnight + DAY - 1, flagType: "NONE", isVisibleInLogbook: true };
  await expect.poll(() => asked.at(-1)).toMatchObject(all);
  // `toMatchObject` passes over fields that it isn't told of, so the missing one needs its own
  // check.
  expect(asked.at(-1)).not.toHaveProperty("isRead");
  await button("Filter").click();
  await button("Resolved").click();
  await button("Unread").click();
  await button("Today").click();
  // The three choices add up, and the filter window is still open when they are asked for.
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({ createAfterTimestamp: midnight, flagType: "RESOLVED", isRead: false });
  await button("Reset").click();
  await expect.poll(() => asked.at(-1)).toMatchObject(all);

  await button("Today").click();
  await expect.poll(range).not.toEqual(lastSixtyDays);
  // No reset this time: leaving the screen alone brings the sixty days back.
  screen.close();
  await expect.poll(range).toEqual(lastSixtyDays);
});

test.each(["Flagged", "Unread", "Today"])("the filter shows that only %s is asked for", async (choice) => {
  const filtersLeaveNone = page.getByText("There's no entries matching the selected filters.");
  await open(TABLET);
  // An empty list has two texts, and which one is shown depends on the filter. So the answer is
  // empty from the start, before anything is chosen.
  screen.answers.notes = [];
  await expect.element(page.getByText("No entries to display")).toBeVisible();
  expect(filtersLeaveNone.elements()).toEqual([]);
  // The element is taken once, so its colour is checked on the same button before, during and
  // after the choice.
  const icon = button("Filter").element();
  const mark = { backgroundColor: lightTheme.colors.blueA2 };
  expect(icon).not.toHaveStyle(mark);
  await button("Filter").click();
  await button(choice).click();
  await expect.element(filtersLeaveNone).toBeVisible();
  await expect.element(icon).toHaveStyle(mark);
  await button("Reset").click();
  await expect.element(icon).not.toHaveStyle(mark);
});

// Both ways leave the entry before anything is awaited. The second also signs Ben out, and the
// write must still carry his id.
test.each([
  ["the next entry", () => button(/The hood is clean/).click()],
  ["the way out", signOut],
])("an entry is resolved at once, also by whoever taps %s right after it", async (_next, leave) => {
  await open(TABLET, "/logbook/fryer");
  await button("Resolve").click();
  await leave();
  // Other writes, such as the receipts for reading, are left out. Exactly one comment must remain.
  await expect
    .poll(() => screen.writes.filter(({ name }) => name === "addActionToNote"))
    .toMatchObject([{ input: { noteId: "fryer", flagType: "RESOLVED" }, personId: ben.id }]);
});

test("the last unread entry stays open while it is read", async () => {
  await open(TABLET);
  await button(/The fryer leaks/).click();
  await expect.element(comment).toBeVisible();
  // The list comes back empty, as it does when the only unread entry has just been read.
  screen.answers.notes = [];
  await screen.changeRows();
  await expect.element(page.getByText("No entries to display")).toBeVisible();
  // The open entry is asked for by its id, so it doesn't need the list.
  await expect.element(comment).toBeVisible();
});

test("an entry that was removed closes, and leaves what somebody was writing about it", async () => {
  await open(TABLET, "/logbook/fryer");
  await comment.fill("I call them");
  // A removed entry and one that the person may not read both come back as null, hence the text
  // that names both.
  screen.answers.node = null;
  await screen.changeRows();
  await expect.element(page.getByText("This entry was removed, or is not for you to read.")).toBeVisible();
  await expect.element(comment).not.toBeInTheDocument();
  // The field is gone, but its text is still on the page, so that nobody loses what they wrote.
  await expect.element(page.getByText("I call them")).toBeVisible();
});

test("an entry that is open closes with its reader, and waits for them with what they had begun", async () => {
  await open(TABLET, "/logbook/fryer");
  await comment.fill("I call them");
  await signOut();
  await expect.element(page.getByRole("heading", { name: "Log in to access Logbook" })).toBeVisible();
  await expect.element(button(/The fryer leaks/)).not.toBeInTheDocument();

  // The same person finds the entry open again, with the comment as it was.
  screen.signIn(ben);
  await expect.element(comment).toHaveValue("I call them");
  await signOut();

  // Another person starts without an open entry, and what Ben wrote doesn't show in the one they
  // open.
  screen.signIn(cem);
  await expect.element(page.getByText("Select an entry from the left.")).toBeVisible();
  await button(/The hood is clean/).click();
  await expect.element(comment).toHaveValue("");
  await signOut();

  screen.signIn(ben);
  // Somebody else was here in between, so the entry doesn't open by itself. The button leads Ben
  // back to his comment.
  await button("Continue").click();
  await expect.element(comment).toHaveValue("I call them");

  // Nothing waits any more, and the entry doesn't count as read by the next person.
  await comment.fill("");
  await signOut();
  // Counted before Cem signs in. If the entry were still open for a moment, a receipt in Cem's
  // name would make the number grow.
  const receipts = screen.writes.length;
  screen.signIn(cem);
  await expect.element(page.getByText("Select an entry from the left.")).toBeVisible();
  expect(screen.writes).toHaveLength(receipts);
});

// In the first case the entry is the same for Cem, in the second its comments have changed by the
// time Cem opens it.
test.each([
  ["elsewhere", {}],
  ["at the same entry, where a comment was removed and another one came", { noteActions: [{ id: "later" }] }],
])("a comment waits on its page while others read a lot %s", async (_place, changes) => {
  await open(TABLET, "/logbook/fryer");
  await comment.fill("I call them");
  await signOut();

  screen.answers.node = { ...fryer, ...changes };
  screen.signIn(cem);
  await button(/The fryer leaks/).click();
  await expect.element(comment).toHaveValue("");
  // Cem leaves the entry and it drops out of the list, so by now nothing on the page shows it.
  screen.store.history.push("/logbook");
  await expect.element(comment).not.toBeInTheDocument();
  screen.answers.notes = [hood];
  await screen.changeRows();
  await expect.element(button(/The fryer leaks/)).not.toBeInTheDocument();
  forgetQueries();
  await signOut();

  // Holds the answer back until the test lets it go, so the page must first do with what it has
  // kept.
  const read = deferred<Fields>();
  screen.answers.node = () => read.promise;
  screen.signIn(ben);
  await button("Continue").click();
  await expect.element(comment).toHaveValue("I call them");
  // The answer is still missing here: the old comment comes from what was kept with Ben's own.
  await expect.element(page.getByText("They come at ten")).toBeVisible();
  // The late answer replaces the comments above the field, and the text in the field has to
  // survive that.
  read.resolve({ ...fryer, noteActions: [{ id: "last", body: "They were here" }] });
  await time.advance(0);
  await expect.element(page.getByText("They were here")).toBeVisible();
  await expect.element(page.getByText("They come at ten")).not.toBeInTheDocument();
  await button("Post").click();
  // The last write is the comment, under the name of the person who began it.
  await expect
    .poll(() => screen.writes.at(-1))
    .toMatchObject({ name: "addActionToNote", input: { body: "I call them" }, personId: ben.id });
});
