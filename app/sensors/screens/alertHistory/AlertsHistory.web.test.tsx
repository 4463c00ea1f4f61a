/*
 * Tests the alert history in a browser, from the button that opens it down to the names of the
 * people who were told. A fake server hands out 25 alerts in pages and records the arguments of
 * each request in `asked`. Tests replace single entries of `answers` to make a query fail, come
 * back empty or bring a new alert, some of them while the drawer is open.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { Button, usePromisePortal } from "../../../components";
import { failing, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { atHour } from "../../../testing/shifts";
import { AlertsHistory } from "./AlertsHistory";

driveClock();
const network = fakeNetwork();
let answers: Record<string, unknown>;
let asked: Fields[];

const PAGE = 10;
/**
 * Each alert began an hour before the previous one, so they come latest first. Alert 2 began at
 * 7:00 and ended at 7:15; alerts 0 and 1 are still open. From alert 10 on, at hour -1, they belong
 * to the day before.
 */
const events = Array.from({ length: 25 }, (_, at) => ({
  id: `event ${at}`,
  startTimestamp: atHour(9 - at),
  endTimestamp: at < 2 ? null : atHour(9.25 - at),
  alertType: at === 0 ? "ALERT" : "WARNING",
  readingType: "TEMPERATURE",
  behavior: "ABOVE",
  reading: 5,
  sensorDevice: { id: `cooler ${at}`, name: `Cooler ${at}`, userReadableId: "A1" },
}));

beforeEach(async () => {
  asked = [];
  answers = {
    // Cursors are plain offsets. Without `after` the first request gets alerts 0 to 9 and the end
    // cursor "10". The third runs from 20 to 30, finds five alerts, and has no next page because
    // 30 is not below 25.
    allScenarioEvents: (args: Fields) => {
      asked.push(args);
      const start = Number(args.after ?? 0);
      const end = start + Number(args.first);
      return {
        edges: events.slice(start, end).map((node) => ({ node, cursor: node.id })),
        pageInfo: { hasNextPage: end < events.length, endCursor: String(end) },
      };
    },
    scenarioEvent: {
      id: "event 0",
      notifications: [
        { id: "1", method: "PUSH", person: ana },
        { id: "2", method: "SMS", person: ana },
        { id: "3", method: "PUSH", person: ben },
      ],
    },
  };
  network.answer = (request) => graphQLServer(answers)(request);
  await page.viewport(390, 844);
});

/**
 * `showPortal` comes from a hook, so a component is needed to call it. The sensor id "cooler" is
 * what the paging test expects in the filter.
 */
const Opener = () => {
  const { showPortal } = usePromisePortal();
  return <Button onPress={() => showPortal(AlertsHistory, { sensorDeviceId: "cooler" })}>Open</Button>;
};
const open = async () => {
  const screen = drawScreen(<Opener />);
  screen.signIn();
  await page.getByRole("button", { name: "Open" }).click();
  return screen;
};
/**
 * The accessible name holds more than the title, hence a pattern. The `\b` keeps "Cooler 1" from
 * matching "Cooler 10" as well.
 */
const row = (name: string) => page.getByRole("button", { name: new RegExp(`${name}\\b`) });

test("an alert says who was told, and how", async () => {
  await open();
  await expect.element(page.getByRole("heading", { name: "Today" })).toBeVisible();
  expect(await findFlaws(document.body)).toEqual([]);
  await row("Cooler 0").click();
  await row("Push notification").click();
  // The search is limited to the dialog because the row behind it shows the same names.
  const list = page.getByRole("dialog", { name: "Push notification" });
  await expect.element(list.getByText("Ana Ruiz")).toBeVisible();
  await expect.element(list.getByText("Ben Adler")).toBeVisible();
  expect(await findFlaws(document.body)).toEqual([]);
});

test("what concerns the system says so", async () => {
  const node = { ...events[0], readingType: "DISCONNECT", scenario: { id: "rule", isSystemAlert: true } };
  answers.allScenarioEvents = { edges: [{ node, cursor: "" }], pageInfo: { hasNextPage: false } };
  await open();
  await expect.element(row("Cooler 0").getByText("System Alert")).toBeVisible();
  expect(await findFlaws(document.body)).toEqual([]);
});

test("nobody seems untold while the server does not say", async () => {
  answers.scenarioEvent = failing("No");
  await open();
  await row("Cooler 0").click();
  // "Not yet" proves that the details are open, drawn from the event of the list. Without this
  // check the next one would also pass on a page that never opened.
  await expect.element(page.getByText("Not yet")).toBeVisible();
  await expect.element(page.getByText("People notified")).not.toBeInTheDocument();
});

test("older alerts come as people scroll, for the same sensor", async () => {
  await open();
  await expect.element(row("Cooler 9")).toBeInTheDocument();
  row("Cooler 9").element().scrollIntoView();
  await expect.poll(() => asked.length).toBeGreaterThan(1);
  // Only the first two requests are compared, since scrolling may already have asked for a third
  // page. The second must keep the filter of the first.
  expect(asked.slice(0, 2)).toMatchObject([
    { first: PAGE, filter: { sensorDevice: "cooler" } },
    { first: PAGE, after: "10", filter: { sensorDevice: "cooler" } },
  ]);
});

test("a history that can't be read offers another try", async () => {
  answers.allScenarioEvents = failing("No");
  await open();
  await expect.element(page.getByText("Unable to load alert history.")).toBeVisible();
  // The answer is replaced before "Retry" is pressed, so the second attempt succeeds and shows the
  // empty state.
  answers.allScenarioEvents = () => ({ edges: [], pageInfo: { hasNextPage: false } });
  await page.getByRole("button", { name: "Retry" }).click();
  await expect.element(page.getByText("No alerts yet.")).toBeVisible();
});

test("an alert that comes meanwhile shows by itself", async () => {
  const { changeRows } = await open();
  await expect.element(row("Cooler 0")).toBeVisible();
  const node = { ...events[0], id: "new", sensorDevice: { id: "freezer", name: "Freezer" } };
  // The new alert must be in the answers before `changeRows` announces a change, or the list would
  // read the old ones again.
  answers.allScenarioEvents = { edges: [{ node, cursor: "" }], pageInfo: { hasNextPage: false } };
  await changeRows();
  await expect.element(row("Freezer")).toBeVisible();
});
