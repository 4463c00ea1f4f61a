/*
 * Runs the whole area in a browser against made-up answers: the overview of processes, starting
 * one, and the history. Live data comes from `screen.answers`, which a test changes before it
 * calls `changeRows`, while `serve` sets what the fake network answers, such as the sensors, the
 * history and the mutation that starts a process. Each test opens a path with `open`, acts through
 * the roles and names that people perceive, and checks the screen, the address or the inputs that
 * were sent.
 */
import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { NETWORK_STATUS } from "../../core/constants";
import { toGlobalId } from "../../core/globalId";
import { now, nowInSeconds } from "../../core/time";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { syncManual, UNREACHABLE, updateServerStatus, updateSyncItem } from "../../state/syncInfo";
import { failing, type Fields } from "../../testing/answers";
import { deferred } from "../../testing/deferred";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { ben } from "../../testing/people";
import { drawScreen, type TestScreen } from "../../testing/screen";
import TimeTemperature from "./TimeTemperature";

/**
 * One version of a kind of process. Its own id differs from that of its parent, so a test can tell
 * which of the two was used.
 */
const workflow = (name: string, inProgressCount = 0, sensorEnabled = true) => ({
  id: toGlobalId("Workflow", `${name} 2`),
  name,
  inProgressCount,
  parent: { id: toGlobalId("Workflow", name) },
  unit: { id: toGlobalId("Unit", "F"), name: "°F" },
  states: [
    {
      id: toGlobalId("WorkflowState", name),
      parentItemTemplate: { id: toGlobalId("ItemTemplate", name), sensorEnabled },
    },
  ],
});
const cooling = workflow("Cooling", 2);
const holding = workflow("Holding");
/**
 * The one process whose first state takes no sensor.
 */
const reheating = workflow("Reheating", 0, false);
const product = (name: string, allowedWorkflows: readonly Fields[], defaultWorkflow: Fields | null) => ({
  id: toGlobalId("Product", name),
  name,
  allowedWorkflows,
  defaultWorkflow,
});
/**
 * The reading is 5 degrees Celsius, which the screen shows as 41°F: 5 × 9 / 5 + 32.
 */
const sensor = (name: string, userReadableId: string, minutesAgo: number) => ({
  id: toGlobalId("SensorDevice", userReadableId),
  name,
  userReadableId,
  isActive: true,
  readings: [{ type: "TEMPERATURE", value: 5, readingTimestamp: nowInSeconds() - minutesAgo * 60 }],
});

const network = fakeNetwork();
let screen: TestScreen;

/**
 * Sets a wide window first, so a test for phones has to shrink it afterwards.
 */
const open = async (path: string) => {
  await page.viewport(1280, 800);
  screen = drawScreen(<TimeTemperature />, {
    path,
    answers: {
      listInstances: [],
      workflows: [cooling, holding],
      products: [product("Soup", [cooling, holding], cooling), product("Rice", [holding, reheating], null)],
    },
  });
  // Connection and sign-in come after the first drawing, as the store belongs to the drawn screen.
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  screen.signIn();
};

/**
 * Answers passed in replace the usual ones of the same name, and the others stay. The cooler
 * measured five minutes ago, the silent sensor ten hours ago.
 */
const serve = (answers: Fields = {}) => {
  network.answer = graphQLServer({
    sensorDevices: [sensor("Cooler", "a1", 5), sensor("Silent", "b2", 600)],
    createWorkflowInstance: { workflowInstance: { id: toGlobalId("WorkflowInstance", "new") } },
    ...answers,
  });
};
// Sets the usual answers again, so those of one test don't reach the next.
beforeEach(() => serve());

/**
 * A string has to match the whole name, while a pattern may match a part of it.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: typeof name === "string" });
const choose = (name: string) => page.getByRole("radio", { name, exact: false }).click();
const heading = (name: string) => page.getByRole("heading", { name, exact: true });
/**
 * Requests without an `input` variable are passed over, which leaves out the plain queries.
 */
const sentInputs = () =>
  network.requests.flatMap(({ body }) => {
    const { input } = (body.variables ?? {}) as { readonly input?: Fields };
    return input ? [input] : [];
  });

test("any path leads to all processes; a kind of process has those of all its versions", async () => {
  await open("/timeTemperature");
  await expect.element(heading("All processes")).toBeVisible();
  const { workflows } = screen.answers;
  // The good answer is kept aside above, so that the retry can succeed.
  screen.answers.workflows = failing("No");
  await button("Back button").click();
  await expect.element(page.getByText("The processes could not be read")).toBeVisible();
  screen.answers.workflows = workflows;
  await button("Retry").click();
  // Two in Cooling and none in Holding make 2. A kind with none in progress shows no number.
  await expect.element(button("All processes (2)")).toBeVisible();
  await expect.element(button("Holding")).toBeVisible();
  await button("Cooling (2)").click();
  await expect.element(heading("Cooling")).toBeVisible();
  const { search } = screen.store.history.location;
  // The address holds the id of the parent, not that of the version, and so covers every version.
  expect(new URLSearchParams(search).get("workflowId")).toBe(cooling.parent.id);
});

test("without a check to do people read what is still to come, and what failed", async () => {
  const process = { id: "process", startTimestamp: nowInSeconds() - 60 };
  const check = { id: "check", instanceTitle: "Soup", completionTimestamp: nowInSeconds() - 30 };
  // The answer below reads this variable at each query, so a new value shows after `changeRows`.
  let checks: readonly Fields[] = [{ ...check, workflowInstance: process }];
  await open("/timeTemperature");
  // The query for both open and completed checks gets rows and the others get none, so there is no
  // check to do.
  screen.answers.listInstances = ({ filter }: { readonly filter: Fields }) =>
    filter.completionStatus === "BOTH" ? checks : [];
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.NONE));
  await screen.changeRows();
  await expect.element(heading("The next step comes with the connection")).toBeVisible();
  // The Wi-Fi may be up, and the internet down.
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  await expect.element(heading("The next step is on its way")).toBeVisible();
  // A server that can't be reached counts like a missing connection.
  screen.store.dispatch(updateServerStatus(UNREACHABLE));
  await expect.element(heading("The next step comes with the connection")).toBeVisible();
  await expect.element(page.getByText("Soup", { exact: true })).toBeVisible();

  const fail = (id: string, secondsAgo: number) => ({
    ...check,
    id,
    instanceTitle: id,
    workflowInstance: { ...process, id, status: "FAIL", endTimestamp: nowInSeconds() - secondsAgo },
  });
  // Stock comes first in the answer but failed five seconds earlier. The screen is expected to
  // name the latest failure first.
  checks = [fail("Stock", 25), fail("Soup", 20)];
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  await screen.changeRows();
  await expect.element(page.getByText(/^Process failed\s+Soup: .*\s+Stock: /)).toBeVisible();
  await button("See history").click();
  expect(screen.store.history.location.search).toContain("dateRange=TIME_TEMP_LOGS_TODAY");
  // Back from the history, since the next step is checked on the first screen again.
  screen.store.history.goBack();

  // Due in ten minutes, so it is announced as the next check and can be opened.
  const next = { id: toGlobalId("ListInstance", "next"), displayTimestamp: nowInSeconds() + 600 };
  checks = [{ ...check, workflowInstance: { ...process, listInstances: [next] } }];
  await screen.changeRows();
  await button(/^Soup Next check: /).click();
  expect(screen.store.history.location.pathname).toContain(next.id);
});

test("while nobody is signed in, no process is told of only where none waits for a sign-in", async () => {
  // The answer hands out this very object, so changing its status later changes the answer too.
  const failed = { id: "soup", status: "FAIL", endTimestamp: nowInSeconds() };
  await open("/timeTemperature");
  await expect.element(heading("No process in progress")).toBeVisible();
  screen.signOut();
  // Rows come only for the query about lists that aren't shared with all. A failed process among
  // them must lead to the request to log in, not to the message that there is none.
  screen.answers.listInstances = ({ filter }: { readonly filter: Fields }) =>
    filter.isShareAll === false ? [{ id: "check", workflowInstance: failed }] : [];
  await screen.changeRows();
  await expect.element(heading("Log in to go on here.")).toBeVisible();
  failed.status = "SUCCESS";
  await screen.changeRows();
  await expect.element(heading("No process in progress")).toBeVisible();
});

test("a process is started once, with its product, its usual process and a sensor that measures", async () => {
  await open("/timeTemperature/startTimeTempLog");
  await choose("Soup");
  // Soup has a usual process, which is filled in without a choice.
  await expect.element(button("Process Cooling")).toBeVisible();
  await button(/^Sensor/).click();
  // Its last reading is ten hours old, so it is refused and the process can't be started with it.
  await choose("Silent");
  await expect.element(heading("Cannot add Sensor to Process yet")).toBeVisible();
  await page.getByRole("dialog").last().getByRole("button", { name: "Close" }).click();
  await button(/^Sensor/).click();
  await choose("Cooler");
  await expect.element(button("Sensor Cooler, 41°F")).toBeVisible();
  await button("Continue").click();
  await expect.element(heading("All processes")).toBeVisible();
  // Comparing the whole list also proves that nothing was sent twice. The process goes by the id
  // of its version here, not by that of its parent.
  expect(sentInputs()).toEqual([
    expect.objectContaining({
      productId: toGlobalId("Product", "Soup"),
      workflowId: cooling.id,
      sensorDeviceId: toGlobalId("SensorDevice", "a1"),
    }),
  ]);

  const check = (id: string, startTimestamp: number) => ({
    id: toGlobalId("ListInstance", id),
    instanceTitle: "Soup",
    listTemplate: { listType: "LOG" },
    workflowInstance: { id: toGlobalId("WorkflowInstance", id), startTimestamp },
  });
  // Midnight and a minute later, which gives the two start times expected below.
  const morning = now().startOf("day").unix();
  screen.answers.listInstances = [check("old", morning), check("new", morning + 60)];
  await screen.changeRows();
  const { history } = screen.store;
  // Of the two new checks, the one of the later process is opened.
  await expect.poll(() => history.location.pathname).toContain(toGlobalId("ListInstance", "new"));
  await expect.element(button(/Soup.*Started at 12:00 AM/)).toBeVisible();
  await expect.element(button(/Soup.*Started at 12:01 AM/)).toBeVisible();
  history.goBack();
  // Going back leads to the list of processes and not to the form that has done its work.
  expect(history.location.pathname).toBe("/timeTemperature/listInstances");
});

test("what is missing is said; without a connection, when the server refuses or the person changes, nothing is lost", async () => {
  await open("/timeTemperature/startTimeTempLog");
  // The choice of a product is open from the start. Closing it leaves the form without one.
  await button("Close").click();
  await button("Continue").click();
  await expect.element(page.getByText("Select a product first.")).toBeVisible();
  await button(/^Product/).click();
  await choose("Rice");
  // Rice has no usual process, so the question follows at once.
  await expect.element(heading("Select a process")).toBeVisible();
  await choose("Reheating");
  await expect.element(button("Process Reheating")).toBeVisible();
  // The field for a sensor goes with the process: Reheating takes none, and Holding brings it
  // back.
  await expect.element(button(/^Sensor/)).not.toBeInTheDocument();
  await button("Process Reheating").click();
  await choose("Holding");
  await expect.element(button("Process Holding")).toBeVisible();
  await expect.element(button(/^Sensor/)).toBeVisible();

  // Another person takes over while the form is filled in, and the choices have to stay.
  screen.signIn(ben);
  // Gives the screen a frame to react to the new person before the connection goes.
  await new Promise(requestAnimationFrame);
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.NONE));
  await button("Continue").click();
  await expect.element(heading("You’re offline.")).toBeVisible();
  await button("Ok, Got it").click();
  // Without a connection nothing may be sent, not even for later.
  expect(sentInputs()).toEqual([]);

  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  serve({ createWorkflowInstance: failing("No") });
  await button("Continue").click();
  await expect.element(heading("Something went wrong.")).toBeVisible();
  await button("OK, got it").click();
  // After the refusal the form still holds its choices, so people can try again.
  await expect.element(button("Process Holding")).toBeVisible();
});

test("a process that begins with a list for other roles is neither offered nor started", async () => {
  // The same process and id as before, now closed to the person.
  const forChefs = { ...cooling, isClosed: true };
  await open("/timeTemperature/startTimeTempLog");
  await choose("Soup");
  await expect.element(button("Process Cooling")).toBeVisible();
  screen.signOut();
  // Waits until the store knows of nobody signed in, as otherwise Continue would go on as the
  // first person.
  await expect.poll(() => selectAuthedPersonId(screen.store.getState())).toBeUndefined();
  await button("Continue").click();
  // The process is closed after Continue and before the PIN, so the permission has to be checked
  // again once Ben has signed in.
  screen.answers.workflows = [forChefs];
  await screen.enterPin(ben);
  await expect.element(page.getByText("You do not have permission to do that.")).toBeVisible();
  expect(sentInputs()).toEqual([]);

  // Soup keeps one open process, Stock has nothing but the closed one, and Bread has none at all.
  // Stock must vanish from the choice, while Bread stays.
  screen.answers.products = [
    product("Soup", [forChefs, holding], forChefs),
    product("Stock", [forChefs], forChefs),
    product("Bread", [], null),
  ];
  await screen.changeRows();
  await button("Continue").click();
  // The closed process was taken out of the form, so a new one has to be chosen.
  await expect.element(page.getByText("Select a process first.")).toBeVisible();
  await button(/^Product/).click();
  await expect.element(page.getByRole("radio", { name: "Bread" })).toBeVisible();
  await expect.element(page.getByRole("radio", { name: "Stock" })).not.toBeInTheDocument();
  await page.getByRole("dialog").last().getByRole("button", { name: "Close" }).first().click();
  await button(/^Process/).click();
  await expect.element(page.getByRole("radio", { name: "Cooling" })).not.toBeInTheDocument();
  await choose("Holding");
  await expect.element(button("Process Holding")).toBeVisible();

  // With no product left that can be started, the whole screen says so.
  screen.answers.products = [product("Stock", [forChefs], forChefs)];
  await screen.changeRows();
  await expect.element(heading("You do not have permission to do that.")).toBeVisible();
});

test("whoever closes the screen while a process is being started stays where they went", async () => {
  // Holds back the answer of the server until the test resolves it, so the screen can be closed in
  // between.
  const started = deferred<Fields>();
  serve({ createWorkflowInstance: () => started.promise });
  await open("/timeTemperature/startTimeTempLog");
  await choose("Soup");
  await button("Continue").click();
  // The request must be on its way before the screen closes, or there would be nothing to wait
  // for.
  await expect.poll(sentInputs).toHaveLength(1);
  await button("Close").click();
  screen.store.history.push("/timeTemperature/main");
  started.resolve({ workflowInstance: { id: toGlobalId("WorkflowInstance", "new") } });
  // The sync shows that the answer has been dealt with. Checking the path earlier would prove
  // nothing.
  await expect.poll(() => screen.store.actions.some(syncManual.match)).toBe(true);
  expect(screen.store.history.location.pathname).toBe("/timeTemperature/main");
});

/**
 * The bounds 10 and 20 are easy to find again in the filter that the server gets.
 */
const LAST_7_DAYS = "dateRange=TIME_TEMP_LOGS_LAST_7_DAYS&startedAfterTimestamp=10&startedBeforeTimestamp=20";
const ended = (name: string, more: Fields) => ({
  id: toGlobalId("WorkflowInstance", name),
  product: { name },
  batch: null,
  workflow: { name: "Cooling", unit: { name: "°F" } },
  status: "SUCCESS",
  endTimestamp: nowInSeconds(),
  totalStatesCount: 2,
  currentStateNumber: 2,
  ...more,
});

test("the history shows how processes have ended, and one of them with its checks", async () => {
  // Shown as 3.9°F, since the value is cut after one decimal and not rounded up to 4.
  const stock = ended("Stock", { lastValue: "3.99", listInstances: [] });
  // Collects the filter of each history query. The single entry expected below shows that opening
  // a process doesn't read the list again.
  const filters: unknown[] = [];
  serve({
    allWorkflowInstances: ({ filter }: Fields) => {
      filters.push(filter);
      return {
        edges: [stock, ended("Chili", { status: "FAIL", lastValue: null })].map((node) => ({ node })),
        pageInfo: { hasNextPage: false, endCursor: null },
      };
    },
    workflowInstance: stock,
  });
  await open(`/timeTemperature/timeTempLogHistory?${LAST_7_DAYS}`);
  await expect.element(heading("Last 7 days' process history")).toBeVisible();
  await expect.element(button(/Chili.*No temp.*Failed/)).toBeVisible();
  await button(/Stock.*3\.9°F.*Completed at/).click();
  await expect.element(page.getByText("Nobody has checked it.")).toBeVisible();
  // The chosen days stay in the address when a process is opened.
  expect(screen.store.history.location.search).toContain(LAST_7_DAYS);
  expect(filters).toEqual([{ startedAfterTimestamp: 10, startedBeforeTimestamp: 20 }]);
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.NONE));
  // The history gives way to this message without a connection, and is back once there is one.
  await expect.element(heading("You're offline")).toBeVisible();
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  await expect.element(button(/^Chili/)).toBeVisible();
  // Kept because signing out leads away from the history. Going back to the same address must then
  // show it locked.
  const past = screen.store.history.location;
  screen.signOut();
  await expect.element(heading("All processes")).toBeVisible();
  screen.store.history.push(`${past.pathname}${past.search}`);
  await expect.element(heading("List history locked.")).toBeVisible();
});

test("a process that has ended shows its answers as people gave them", async () => {
  const answer = (type: string, result: Fields) => ({
    id: toGlobalId("ItemResult", type),
    completionTimestamp: nowInSeconds(),
    itemTemplate: { text: type, type, unit: type === "MEASUREMENT" ? "FAHRENHEIT" : null },
    ...result,
  });
  // One answer for each way a result is stored: 1 for yes, a number with a unit, a person, and one
  // marked as not applicable, which has no value at all.
  const itemResults = [
    answer("YES_NO", { resultDouble: 1 }),
    answer("MEASUREMENT", { resultDouble: 41 }),
    answer("EMPLOYEE", { resultPerson: { id: "tom", firstName: "Tom", lastName: "Becker" } }),
    answer("NUMBER", { isMarkedNA: true }),
  ];
  serve({
    allWorkflowInstances: { edges: [], pageInfo: { hasNextPage: false, endCursor: null } },
    workflowInstance: ended("Stock", { listInstances: [{ id: "check", itemResults }] }),
  });
  // Opens the process straight from its address. The fake server answers the same for any id.
  await open(`/timeTemperature/timeTempLogHistory/workflowInstance/x?${LAST_7_DAYS}`);
  for (const text of ["YES_NO: Yes", "MEASUREMENT: 41°F", "EMPLOYEE: Tom Becker", "NUMBER: N/A"])
    await expect.element(page.getByText(text)).toBeVisible();
});

test("a history that could not be read is no empty one, and a phone always has a way back", async () => {
  serve({ allWorkflowInstances: failing("No"), workflowInstance: failing("No") });
  await open(`/timeTemperature/timeTempLogHistory/workflowInstance/x?${LAST_7_DAYS}`);
  // Has to come after `open`, which sets the wide window.
  await page.viewport(390, 844);
  await expect.element(page.getByText("The process could not be read")).toBeVisible();
  await button("Back button").click();
  // The failed list offers to read again and doesn't claim that nothing was completed.
  await expect.element(button("Reload data")).toBeVisible();
  // Now the list can be read and is really empty, which is the one case for the message below.
  serve({ allWorkflowInstances: { edges: [], pageInfo: { hasNextPage: false, endCursor: null } } });
  await button("Reload data").click();
  await expect.element(page.getByText("Nothing completed, yet...")).toBeVisible();
});
