/*
 * Draws the reports screens in a browser and uses them as a person would, against a fake network.
 * GraphQL requests are answered from the shared `answers` object, which is filled anew before each
 * test. A test changes entries of it, before opening a screen or between two steps, to decide what
 * the next request gets. Where the request itself matters, an entry is a function that notes the
 * filter it was asked with.
 */
import { beforeEach, expect, onTestFinished, test } from "vitest";
import { page } from "vitest/browser";
import { setContextInfo } from "../../core/context";
import { recentEntries } from "../../core/logging";
import { selectRouteLocation } from "../../router";
import { parseQuery } from "../../router/queryString";
import { deviceAuthResponse } from "../../state/auth/deviceAuth";
import { setFeatureToggles } from "../../state/featureToggles";
import { failing, type Fields } from "../../testing/answers";
import { stopClock } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { drawScreen, type TestScreen } from "../../testing/screen";
import Reports from "./Reports";

const network = fakeNetwork();
let screen: TestScreen;
let answers: Record<string, unknown>;

/**
 * Each location is a JSON text of its own within `values`, while the requests for figures are
 * expected to carry the bare ids, `here` and `there`.
 */
const lastWeek = {
  id: "week",
  name: "Last week",
  reportType: "LIST_COMPLETION",
  fields: [
    { name: "dateFilterOption", values: ["LAST_7_DAYS"] },
    { name: "locationIds", values: ['{"id":"here"}', '{"id":"there"}'] },
  ],
};
/**
 * The total is derived, so the share follows from the two counts: `edge("Opening", 1, 1)` is 1 of
 * 2, or 50%, and `edge("Closing", 2, 0)` is 100%. With 0 of 0, Cooling has no share at all.
 */
const edge = (title: string, completeOnTimeCount: number, missedCount: number) => ({
  cursor: title,
  node: {
    completeOnTimeCount,
    missedCount,
    totalDoneCount: completeOnTimeCount + missedCount,
    listTemplate: { id: title, title },
  },
});

/**
 * The wide viewport is set before drawing, so that the first layout is already the one for large
 * screens.
 */
const open = async (path: string) => {
  await page.viewport(1280, 800);
  screen = drawScreen(<Reports />, { path });
};
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const route = () => selectRouteLocation(screen.store.getState()).pathname;
/**
 * Reads the titles in the order of the page. A line's text goes on after its title, so the
 * expression keeps just the matching start.
 */
const lines = () =>
  page
    .getByRole("button", { name: /^(Opening|Closing|Cooling)/ })
    .elements()
    .flatMap(({ textContent }) => /^(Opening|Closing|Cooling)/.exec(textContent)?.[0] ?? []);

beforeEach(() => {
  // The summary holds 3 of 4 lists done on time, which is the 75% that several tests wait for.
  answers = {
    reportFilters: [lastWeek, { id: "old", name: "all", reportType: "COMPLETION", fields: [] }],
    reportFilter: lastWeek,
    settings: { id: "s", timezone: null },
    allListsCompletionStatsSummary: { completeOnTimeCount: 3, missedCount: 1, totalDoneCount: 4 },
    allListsCompletionStats: {
      edges: [edge("Opening", 1, 1), edge("Cooling", 0, 0), edge("Closing", 2, 0)],
      pageInfo: { hasNextPage: false, hasPreviousPage: false },
    },
  };
  // `answers` is read anew for each request, so an entry replaced halfway through a test counts
  // from the next request on.
  network.answer = (request) => graphQLServer(answers)(request);
});

test("a report opens from its card, its lines can be sorted, and other locations leave with the person", async () => {
  const filters: Fields[] = [];
  const summary = answers.allListsCompletionStatsSummary;
  // The comma expression notes the filter and then yields the usual summary, so the screen behaves
  // as it would without the recording.
  answers.allListsCompletionStatsSummary = ({ filter }: { readonly filter: Fields }) => (
    filters.push(filter),
    summary
  );
  await open("/reports");
  // The second report has no fields, and its card has to be there but refuse to open.
  await expect.element(button(/all.*Invalid Filter/)).toBeDisabled();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button(/Last week/).click();
  await expect.element(page.getByText("75%").first()).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);

  // The first click puts the highest share on top: Closing with 100%, then Opening with 50%. The
  // second click swaps these two, but Cooling stays last both times because it has nothing to
  // compare.
  await button("Complete %").click();
  await expect.poll(lines).toEqual(["Closing", "Opening", "Cooling"]);
  await button("Complete %").click();
  await expect.poll(lines).toEqual(["Opening", "Closing", "Cooling"]);

  // The report names two locations, yet without a signed-in person just one may be asked for.
  // Signing in makes the choice of all locations available, and signing out has to take it back
  // without a new visit.
  expect(filters.at(-1)?.locationIds).toHaveLength(1);
  screen.signIn();
  await button("reports menu button").click();
  await page.getByText("Show all locations").click();
  await expect.poll(() => filters.at(-1)?.locationIds).toEqual(["here", "there"]);
  screen.signOut();
  await expect.poll(() => filters.at(-1)?.locationIds).toHaveLength(1);
});

test("a failure is no report with zeros, and what this version does not know leads back", async () => {
  answers.allListsCompletionStats = failing("Too busy");
  await open("/reports/filter/week");
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
  // Closes the drawn screen before the next one opens, so that the error text found below cannot
  // be that of the earlier screen.
  screen.close();
  // Without the settings the first day of the report's week is unknown.
  const { settings } = answers;
  answers.settings = failing("Too busy");
  await open("/reports/filter/old");
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
  screen.close();
  // The settings work again, so the missing report is the one thing left that can lead back to the
  // index.
  Object.assign(answers, { settings, reportFilter: null });
  await open("/reports/filter/other");
  await expect.poll(route).toBe("/reports");
  screen.close();
  // `reportFilter` is still null here, which tests the path below a report as well.
  await open("/reports/filter/week/listInstances");
  await expect.poll(route).toBe("/reports");
});

test("the figures of an earlier visit are not shown as those of now", async () => {
  await open("/reports");
  await button(/Last week/).click();
  await expect.element(page.getByText("75%").first()).toBeVisible();
  await button("Back button").click();
  // Just the requests for figures fail, and the report itself can still be read. The text also
  // occurs in `allListsCompletionStatsSummary`, so a query for the summary fails too. The 75% of
  // the first visit must then give way to the error.
  network.answer = (request) =>
    String(request.body.query).includes("allListsCompletionStats")
      ? new Response(null, { status: 500 })
      : graphQLServer(answers)(request);
  await button(/Last week/).click();
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
});

test("a report that could not be read opens once the server answers", async () => {
  const { reportFilter } = answers;
  answers.reportFilter = failing("Too busy");
  await open("/reports/filter/busy");
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
  await button("Back button").click();
  answers.reportFilter = reportFilter;
  // Goes through the history of the same store instead of drawing a new screen, so whatever was
  // kept of the failed attempt is still there and must not block the second one.
  screen.store.history.push("/reports/filter/busy");
  await expect.element(page.getByText("75%").first()).toBeVisible();
});

test("a report that stays open counts the new day, and its lines lead to what they have counted", async () => {
  const time = stopClock();
  const filters: Fields[] = [];
  const summary = answers.allListsCompletionStatsSummary;
  answers.allListsCompletionStatsSummary = ({ filter }: { readonly filter: Fields }) => (
    filters.push(filter),
    summary
  );
  await open("/reports/filter/week");
  await expect.element(button(/^Opening/)).toBeVisible();
  // A full day takes the clock past the end of the range that was asked for at first, wherever in
  // the day the test began.
  await time.advance(24 * 60 * 60 * 1000);
  // Reads the latest filter at each call. Before there is one the result is NaN, which is not
  // greater than anything, so the poll goes on. The clock counts in milliseconds and the filter in
  // seconds, hence the division below.
  const getEnd = () => Number(filters.at(-1)?.displayBeforeTimestamp);
  await expect.poll(getEnd).toBeGreaterThan(time.now() / 1000);
  await button(/^Opening/).click();
  const { start, end } = parseQuery(selectRouteLocation(screen.store.getState()).search);
  // The line has to pass on the very range of the latest request, not that of the day on which the
  // report was opened. Otherwise the lists shown would not be those that were counted.
  expect([start, end]).toEqual([filters.at(-1)?.displayAfterTimestamp, getEnd()]);
  await button("Back button").click();
  await expect.element(button(/^Opening/)).toBeVisible();
  expect(route()).toBe("/reports/filter/week");
});

test("while reports that could not be read are asked for again, nobody is told that there are none", async () => {
  // A new location, for which nothing is cached.
  setContextInfo({ locationId: "new" });
  // The context outlives a single test, so it is put back even when an expectation fails.
  onTestFinished(() => setContextInfo({ locationId: null }));
  const { reportFilters } = answers;
  answers.reportFilters = failing("Too busy");
  await open("/reports");
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
  let reply = () => {};
  // The promise stays open until `reply` is called, which holds the screen in its loading state
  // long enough to look at it. `reply` is assigned when the request arrives, and the progress bar
  // is awaited before it is used.
  answers.reportFilters = () => new Promise((resolve) => (reply = () => resolve(reportFilters)));
  await button("Retry").click();
  await expect.element(page.getByRole("progressbar")).toBeVisible();
  await expect.element(page.getByText("No reports available.")).not.toBeInTheDocument();
  reply();
  await expect.element(button(/Last week/)).toBeVisible();
});

test("who has earned the most points stands first, until somebody wants the names", async () => {
  // Ben has no points at all, so he must come last in the order by points. Sorted from A to Z the
  // three stand as Ana, Ben, Zoe; by last name it would be Ben, Zoe, Ana, so the result shows that
  // first names lead.
  answers.location = {
    id: "here",
    employees: [
      { id: "a", firstName: "Zoe", lastName: "Lee", points: 4 },
      { id: "b", firstName: "Ana", lastName: "Ruiz", points: 12.5 },
      { id: "c", firstName: "Ben", lastName: "Kim" },
    ],
  };
  await open("/reports");
  // The store exists once the screen is drawn, so the toggle can be set no earlier than this.
  screen.store.dispatch(setFeatureToggles({ POINTS_REPORT: true }));
  await button("Points Report").click();
  const names = page.getByText(/^(Zoe Lee|Ana Ruiz|Ben Kim)$/);
  const read = () => names.elements().map(({ textContent }) => textContent);
  await expect.poll(read).toEqual(["Ana Ruiz", "Zoe Lee", "Ben Kim"]);
  await expect.element(page.getByRole("img", { name: "Place 2" })).toBeVisible();
  await button("Sort").click();
  await page.getByRole("menuitem", { name: "A to Z" }).click();
  await expect.poll(read).toEqual(["Ana Ruiz", "Ben Kim", "Zoe Lee"]);
  // Choosing an order leaves the menu open, so it has to be closed before the page's own button is
  // used. The choice replaced the history entry, so there is no extra step on the way back.
  await button("Close menu").click();
  await button("Back button").click();
  expect(route()).toBe("/reports");
});

test("every question of a report's lists leads to its history", async () => {
  const listInstance = { id: "list", displayTimestamp: 1, listTemplate: { id: "opening", title: "Opening" } };
  // The second result lacks a `completionTimestamp`, which is what makes its line say that it was
  // not answered. The path at the end takes the id of the result, `done`, and not that of its
  // template, `door`.
  answers.itemResults = [
    { id: "done", completionTimestamp: 2, itemTemplate: { id: "door", text: "Door closed?" }, listInstance },
    { id: "open", itemTemplate: { id: "light", text: "Lights on?" }, listInstance },
  ];
  await open("/reports/itemResults/week");
  await expect.element(button(/Lights on\?.*Opening.*Not answered/)).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button(/Door closed\?/).click();
  await expect.poll(route).toBe("/reports/itemAudits/done");
});

test("without a token the sanitization dashboard says so, and the device's key stays out of the log", async () => {
  const answer = graphQLServer(answers);
  // An empty object is a successful answer without a token, so this covers a different case than a
  // failed request.
  network.answer = (request) => (request.path === "/v1/device" ? Response.json({}) : answer(request));
  await open("/reports");
  screen.store.dispatch(setFeatureToggles({ SHOW_SANITIZATION_DASHBOARD: true }));
  screen.store.dispatch(deviceAuthResponse({ deviceKey: "secret key" }));
  await button("Daily Sanitization Report").click();
  await expect.element(page.getByText("Unable to establish secure connection")).toBeVisible();
  // Without such a request the fallback leaves `body` undefined, and the next expectation fails
  // with a readable difference instead of an error from destructuring.
  const { body } = network.requests.find(({ path }) => path === "/v1/device") ?? {};
  expect(body).toEqual({ appId: "kevra-web", password: "secret key" });
  // All entries are searched as one text, so the key is found at whatever depth it was logged.
  expect(JSON.stringify(recentEntries())).not.toContain("secret key");
  await button("Close").click();
  await expect.element(button("Daily Sanitization Report")).toBeVisible();
});
