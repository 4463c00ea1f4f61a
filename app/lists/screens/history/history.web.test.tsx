/*
 * Runs the Lists screen in a browser against a faked GraphQL server and checks its history:
 * paging, grouping, filters, the way back, and what happens without a connection to a signed-in
 * person or a quick server. Tests put their data into `answers`, draw the screen, mostly through
 * `open`, and then act on it by accessible names and compare the route. The order matters: what
 * the first requests need has to be in `answers` before the screen is drawn, and later changes
 * show only once something asks again.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { lightTheme } from "../../../components";
import { dbManager } from "../../../database";
import { selectRouteLocation } from "../../../router";
import { parseQuery, stringifyQuery } from "../../../router/queryString";
import { setSettings } from "../../../state/settings/companySettings";
import type { Fields } from "../../../testing/answers";
import { failing } from "../../../testing/answers";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import Lists from "../Lists";

const network = fakeNetwork();
/**
 * Replaced by every test that draws. `button` works on the whole page, but `route` reads this
 * screen's store.
 */
let screen: TestScreen;
let answers: Record<string, unknown>;

interface PageArgs {
  readonly after?: string | null;
  readonly filter: Fields;
}

/** 25 days with one list each, 20 of them on the first page. */
const days = ({ after }: PageArgs) => ({
  edges: Array.from({ length: after ? 5 : 20 }, (_, at) => {
    // The days run backwards. The first page goes from 25 - 0 = 25 to 25 - 19 = 6, and the second
    // from 5 to 1, so Jan 6th is the last row before more has to be loaded.
    const day = after ? 5 - at : 25 - at;
    return {
      cursor: String(day),
      node: {
        id: `day ${day}`,
        instanceDate: `2026-01-${String(day).padStart(2, "0")}`,
        instanceCount: day === 25 ? 2 : 1,
      },
    };
  }),
  pageInfo: { hasNextPage: !after, hasPreviousPage: Boolean(after), endCursor: after ? "25" : "20" },
});

/**
 * The four kinds add up to the 4 lists: 2 + 1 + 1 + 0. The 2 on time are the 50% that the first
 * test looks for.
 */
const stats = {
  instanceCount: 4,
  totalCount: 4,
  onTimeCount: 2,
  lateCount: 1,
  incompleteCount: 1,
  outstandingCount: 0,
};

/**
 * The viewport is set first, so that the screen is laid out for its width from the start. The
 * default is wide enough for the column and the summary side by side; tests for a phone pass 390
 * by 844.
 */
const open = async (path: string, size: readonly [number, number] = [1280, 800]) => {
  await page.viewport(...size);
  screen = drawScreen(<Lists />, { path });
  screen.signIn();
};
/**
 * Date.parse gives milliseconds, and the timestamps are in seconds. A time that ends in Z is UTC,
 * and one without it is the device's own, so "2026-01-04T16:00" is 4 PM on Jan 4 wherever the test
 * runs.
 */
const seconds = (time: string) => Date.parse(time) / 1000;
/**
 * `exact` matters for strings only. With it, "Filter" doesn't match "Adjust Filter"; a regular
 * expression matches any part of the name regardless.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const route = () => selectRouteLocation(screen.store.getState());

beforeEach(() => {
  answers = { allListInstanceStats: days, listInstanceStats: [stats] };
  // Reads the variable anew for each request, so a test can change one field or put a whole new
  // object into `answers`.
  network.answer = (request) => graphQLServer(answers)(request);
});

test("the days come page by page, and one opens with its own lists and its own summary", async () => {
  const windows: Fields[] = [];
  // Notes the filter of each summary request and then answers as usual.
  answers.listInstanceStats = ({ filter }: PageArgs) => (windows.push(filter), [stats]);
  answers.allListInstances = {
    edges: [{ cursor: "1", node: { id: "list", listTemplate: { title: "Opening" } } }],
    pageInfo: { totalCount: 1, hasNextPage: false, hasPreviousPage: false },
  };
  const isBusy = failing("Too busy");
  // Only a request with a cursor fails, so the first page is there when the second can't be
  // loaded.
  answers.allListInstanceStats = (args: PageArgs) => (args.after ? isBusy() : days(args));
  const range = [seconds("2026-01-01T00:00Z"), seconds("2026-01-31T00:00Z")];
  await open(`/lists/history/days?${stringifyQuery({ dateRange: range })}`);
  screen.store.dispatch(setSettings({ timezone: "America/Denver" }));
  await expect.element(button(/Jan 25th, 2026 Sunday.*2 Lists/)).toBeVisible();
  await expect.element(page.getByText("50%")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);

  // Scrolling to the last row of the first page is what asks for the second.
  const lastDay = button(/Jan 6th/);
  await expect.element(lastDay).toBeInTheDocument();
  lastDay.element().scrollIntoView();
  await expect.element(page.getByText("The rest could not be loaded")).toBeVisible();
  // The answer has to be mended before Retry is pressed, since that sends the request again. Jan
  // 1st, pressed next, stands on the second page and so shows that it came.
  answers.allListInstanceStats = days;
  await button("Retry").click();
  await button(/Jan 1st, 2026 Thursday/).click();

  await expect.element(button(/^List: Opening/)).toBeVisible();
  // The location's day, as the server counts it, wherever this device is.
  const day = [seconds("2026-01-01T07:00Z"), seconds("2026-01-02T06:59:59Z")];
  await expect.element(button("Go back, Jan 1, 2026, 1 List")).toBeVisible();
  // Denver is seven hours behind UTC in January, so its Jan 1 lasts from 07:00Z until 06:59:59Z on
  // Jan 2.
  expect(parseQuery(route().search)).toMatchObject({
    selectedDateRange: day,
    groupBy: "DAY",
    status: "BOTH",
  });
  // The last summary asked for covers the open day alone, although the route's range is still the
  // whole month.
  expect(windows.at(-1)).toMatchObject({ displayAfterTimestamp: day[0], displayBeforeTimestamp: day[1] });
});

test("the filter shows whenever it leaves out lists", async () => {
  // Grouping and the open graph leave out no lists, so neither may mark the button.
  await open("/lists/history/days?groupBy=LIST&graphViewOpen=true");
  const mark = { backgroundColor: lightTheme.colors.blueA2 };
  await expect.element(button("Filter")).not.toHaveStyle(mark);
  for (const filter of [
    { personIds: ["ana"] },
    { listTemplates: ["opening"] },
    { status: "COMPLETE" },
    { display: "DEADLINE" },
    { dateRange: [1, 2] },
  ]) {
    // Each filter is tried alone, and going back to the unmarked route in between shows that the
    // mark goes away again.
    screen.store.history.push(`/lists/history/days?${stringifyQuery(filter)}`);
    await expect.element(button("Filter")).toHaveStyle(mark);
    screen.store.history.goBack();
    await expect.element(button("Filter")).not.toHaveStyle(mark);
  }
});

test("somebody's assigned lists name them, since what they did in others isn't there", async () => {
  await open("/lists/history/days");
  await expect.element(page.getByRole("heading", { name: "History" })).toBeVisible();
  // No GraphQL answer of this test holds Ben's name, so the heading has to take it from these
  // people.
  screen.answers.people = [ana, ben];
  await screen.changeRows();
  screen.store.history.push(`/lists/history/days?${stringifyQuery({ personIds: [ben.id] })}`);
  await expect.element(page.getByRole("heading", { name: "Assigned lists: Ben Adler" })).toBeVisible();
});

test("back at the days, the way back leads on to the filters before them", async () => {
  answers.allListInstances = {
    edges: [{ cursor: "1", node: { id: "list", listTemplate: { title: "Opening" } } }],
    pageInfo: { totalCount: 1, hasNextPage: false, hasPreviousPage: false },
  };
  await open("/lists/history/days?status=COMPLETE");
  const { history } = screen.store;
  history.push("/lists/history/days");
  await button(/Jan 25th/).click();
  await button(/^Go back/).click();
  await expect.element(page.getByText("Grouped by Day")).toBeVisible();
  // The button must have gone back rather than pushed the days once more. The entries are
  // COMPLETE, days, open day; from the days, one step back is COMPLETE, whereas after a push it
  // would be the open day.
  history.goBack();
  expect(route()).toMatchObject({ pathname: "/lists/history/days", search: "?status=COMPLETE" });
});

test("the lists of one template stand under their days, since their rows tell only the hour", async () => {
  // In Denver the first two are 10 PM and 9 AM of the same Jan 6, although their UTC dates differ.
  // The third is the same day a year earlier and needs a heading of its own.
  const times = ["2026-01-07T05:00Z", "2026-01-06T16:00Z", "2025-01-06T16:00Z"];
  answers.allListInstances = {
    edges: times.map((time, at) => ({
      cursor: String(at),
      node: {
        id: `list ${at}`,
        displayTimestamp: seconds(time),
        listTemplate: { title: "Opening" },
      },
    })),
    pageInfo: { totalCount: 3, hasNextPage: false, hasPreviousPage: false },
  };
  await open("/lists/history?groupBy=LIST&selectedListTemplateId=opening");
  screen.store.dispatch(setSettings({ timezone: "America/Denver" }));
  const days = page.getByRole("heading", { name: /^Jan 6th/ });
  // Polled, since the time zone is set only after the screen is drawn. Comparing the whole array
  // also shows that no day has two headings.
  await expect
    .poll(() => days.elements().map(({ textContent }) => textContent))
    .toEqual(["Jan 6th, 2026 Tuesday", "Jan 6th, 2025 Monday"]);
});

test("lists without a deadline stand under the day on which they were done, and not the last one that has any", async () => {
  // All three lists share this display time on Jan 2. The headings expected below come from the
  // deadline (Jan 5), from the completion (Jan 4), and from having neither.
  const list = { displayTimestamp: seconds("2026-01-02T16:00"), listTemplate: { title: "Opening" } };
  answers.allListInstances = {
    edges: [
      { cursor: "1", node: { ...list, id: "due", deadlineTimestamp: seconds("2026-01-05T16:00") } },
      { cursor: "2", node: { ...list, id: "done", completionTimestamp: seconds("2026-01-04T16:00") } },
      { cursor: "3", node: { ...list, id: "open" } },
    ],
    pageInfo: { totalCount: 3, hasNextPage: false, hasPreviousPage: false },
  };
  await open("/lists/history");
  await expect.element(page.getByRole("heading", { name: "Jan 5th, 2026 Monday" })).toBeVisible();
  await expect.element(page.getByRole("heading", { name: "Jan 4th, 2026 Sunday" })).toBeVisible();
  await expect.element(button(/Completed at 4:00 PM, Jan 4/)).toBeVisible();
  await expect.element(page.getByRole("heading", { name: "No Deadline" })).toBeVisible();
});

test("a list that was submitted with open items has no tick, but food that was measured does", async () => {
  // Seven open items are the default for all three lists. Closing keeps them and shows 0/7,
  // Opening replaces them with seven done on time and shows 7/7, and Soup shows the step of its
  // process instead of counting items.
  const ended = { completionTimestamp: seconds("2026-01-04T16:00"), incompleteCount: 7 };
  const process = { id: "process", currentStateNumber: 1, totalStatesCount: 2 };
  const lists = {
    Closing: { ...ended, deadlineTimestamp: seconds("2026-01-04T17:00") },
    Opening: { ...ended, incompleteCount: 0, onTimeCount: 7 },
    Soup: { ...ended, onTimeCount: 1, workflowInstance: process },
  };
  answers.allListInstances = {
    edges: Object.entries(lists).map(([title, list]) => ({
      cursor: title,
      node: { id: title, ...list, listTemplate: { title } },
    })),
    pageInfo: { totalCount: 3, hasNextPage: false, hasPreviousPage: false },
  };
  await open("/lists/history");
  await expect.element(button(/^List: Closing.*, 0\/7 done, Submitted$/)).toBeVisible();
  await expect.element(button(/^List: Opening.*, 7\/7 done, Submitted$/)).toBeVisible();
  await expect.element(button(/^List: Soup.*, Step 1\/2, Submitted$/)).toBeVisible();
});

test("a failure is no empty history, and filters that find nothing can be changed", async () => {
  // Both requests fail here, the groups and the summary, and each has to say so in its own place.
  answers = { allListInstanceStats: failing("Too busy"), listInstanceStats: failing("Too busy") };
  await open("/lists/history/templates?groupBy=LIST");
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
  await expect.element(page.getByText("The summary could not be read")).toBeVisible();

  answers = {
    allListInstanceStats: { edges: [], pageInfo: { hasNextPage: false, hasPreviousPage: false } },
    listInstanceStats: [{ ...stats, instanceCount: 0 }],
  };
  await button("Reload data").click();
  await expect.element(page.getByText("Nothing to show")).toBeVisible();

  const people = ["Ana", "Ben", "Chen"].map((firstName) => ({ id: firstName, firstName, lastName: "Lee" }));
  // Only the location fails while the templates are answered, and still the drawer shows its
  // message in place of both rows.
  answers.location = failing("Too busy");
  answers.listTemplates = [{ id: "opening", title: "Opening", listInstanceCount: 3 }];
  await button("Adjust Filter").click();
  await expect.element(page.getByText("People and templates could not be read")).toBeVisible();
  answers.location = { id: "here", employees: people };
  await button("Retry").click();
  await button(/Assigned Lists/).click();
  for (const { firstName } of people) await page.getByRole("checkbox", { name: `${firstName} Lee` }).click();
  // The picker lies over the filter drawer, and both can be closed, so the last button is the
  // picker's. Closing it hands the ticked people over to the filters.
  await page.getByRole("button", { name: "Close" }).last().click();
  await expect.element(page.getByText("Ana Lee, Ben Lee... +1 more")).toBeVisible();
  await button("Deadline").click();
  await button("Apply").click();
  // The route keeps to the templates because the drawer took "LIST" from it. All three ids are in
  // the query, though the row named only two.
  await expect.poll(() => route().pathname).toBe("/lists/history/templates");
  expect(parseQuery(route().search)).toMatchObject({
    personIds: ["Ana", "Ben", "Chen"],
    display: "DEADLINE",
  });
});

test("on a phone the summary takes the place of the column", async () => {
  await open("/lists/history/days", [390, 844]);
  await expect.element(button(/Jan 25th/)).toBeVisible();
  await button("Show the summary").click();
  await expect.element(page.getByText("List Completion Rate Summary (All Lists)")).toBeVisible();
  // The column is gone from the document, not merely hidden behind the summary.
  await expect.element(button(/Jan 25th/)).not.toBeInTheDocument();
  await button("Show the lists").click();
  await expect.element(button(/Jan 25th/)).toBeVisible();
});

test("lists with time left are to do, and nothing has a share before one has ended", async () => {
  // None of the 4 lists has ended, so there is nothing to take a share of. The text "%" matches
  // any part of a text, so a single percentage anywhere would fail the test.
  const toDo = { ...stats, onTimeCount: 0, lateCount: 0, incompleteCount: 0, outstandingCount: 4 };
  answers.listInstanceStats = [toDo];
  await open("/lists/history/days");
  await expect.element(page.getByText("To do: 4")).toBeVisible();
  await expect.element(page.getByText("%")).not.toBeInTheDocument();
  // One list has now ended, late, and 3 are left. The share is 1 of 1 ended, 100%, and not 1 of 4.
  // Opening a day asks for a new summary, which brings this answer to the screen.
  answers.listInstanceStats = [{ ...toDo, lateCount: 1, outstandingCount: 3 }];
  await button(/Jan 25th/).click();
  await expect.element(page.getByText("100%")).toBeVisible();
  await expect.element(page.getByText("To do: 3")).toBeVisible();
});

test.each([
  ["History", "/lists/history/days"],
  ["Today's history", "/lists/listInstances/old?dateRange=TODAY&mode=ALL"],
])("whoever is signed out at %s leaves the lists to be done to the next person", async (title, path) => {
  // Has to be exact, since "History" would otherwise also match "Today's history".
  const heading = (name: string) => page.getByRole("heading", { name, exact: true });
  await open(path);
  // Waits until the signed-in screen is there, so that signing out is what leads away from it.
  await expect.element(heading(title)).toBeVisible();
  screen.signOut();
  await expect.element(heading("All lists")).toBeVisible();
  expect(route().pathname).toBe("/lists/listInstances");
});

test("a phone keeps its way back while an old list waits for somebody to sign in", async () => {
  await page.viewport(390, 844);
  // Draws the screen without `open`, which would sign somebody in.
  screen = drawScreen(<Lists />, { path: "/lists/history/listInstances/old" });
  await expect.element(page.getByText("List history locked.")).toBeVisible();
  await button("Back button").click();
  expect(route().pathname).toBe("/lists/main");
});

test("a phone keeps its way back while a slow server looks for an old list", async () => {
  // This promise never settles, so the screen stays at looking for the list.
  network.answer = () => new Promise(() => {});
  await page.viewport(390, 844);
  screen = drawScreen(<Lists />, { path: "/lists/history/listInstances/old" });
  // The database on the device doesn't have the list, which leaves only the server to wait for.
  const repository = { exists: async () => false };
  const connection = { getRepository: () => repository };
  vi.spyOn(dbManager, "connections", "get").mockReturnValue({
    read: connection,
    write: connection,
  } as unknown as typeof dbManager.connections);
  screen.signIn();
  await button("Back button").click();
  // Signed in, the way back leads to the history, and not to /lists/main as for somebody signed
  // out.
  expect(route().pathname).toBe("/lists/history");
});
