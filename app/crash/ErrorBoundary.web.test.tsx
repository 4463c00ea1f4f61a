/*
 * Draws `ErrorBoundary` in a browser around areas that throw, and uses the page that appears as a
 * person would. The areas share the flag `isBroken`: a test repairs the area by clearing it, and
 * then checks which event makes the boundary draw its children again. The upload is a mock, while
 * the store, the log and the router are the application's own.
 */
import { type ReactNode, Suspense } from "react";
import { combineReducers, createStore } from "redux";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { QUILLONS_SUPPORT_NUMBER, QWL_SUPPORT_NUMBER, SUPPORT_NUMBER } from "../core/application/support";
import { setContextInfo } from "../core/context";
import { recentEntries } from "../core/logging";
import { connectStore } from "../core/store/bridge";
import { createHistory, lazyScreen, Router } from "../router";
import { featureTogglesReducer, setFeatureToggle } from "../state/featureToggles";
import { emptyPlace } from "../testing/place";
import { ErrorBoundary } from "./ErrorBoundary";

/**
 * `vi.mock` is moved above the imports, so the function that its factory uses has to be hoisted as
 * well.
 */
const { uploadDatabase } = vi.hoisted(() => ({ uploadDatabase: vi.fn() }));
vi.mock("../sync/files/uploadDatabase", () => ({ uploadDatabase }));

const store = createStore(combineReducers({ featureToggles: featureTogglesReducer }));
connectStore({ ...store, onAction: () => () => {} });
// Stays on for all tests here. Whether the customer's line is offered then depends on
// `mapStateToErrors` alone.
store.dispatch(setFeatureToggle(QUILLONS_SUPPORT_NUMBER, true));

/**
 * Read when `Area` renders. Changing it shows nothing until the boundary draws its children again.
 */
let isBroken: boolean;
const Area = () => {
  if (isBroken) throw new Error("No such list");
  return <p>The lists</p>;
};

const place = emptyPlace({ onCaughtError: () => {} });
const history = createHistory();
const root = { render: (element: ReactNode) => place.render(<Router history={history}>{element}</Router>) };
/**
 * Repairs the area, which works because the boundary calls `onReset` before it draws the children
 * again.
 */
const onReset = vi.fn(() => {
  isBroken = false;
});
beforeEach(() => {
  // Forgets the calls but keeps the implementation of `onReset`, which the first test needs.
  vi.clearAllMocks();
  isBroken = true;
  // The report takes the name of the database from this context.
  setContextInfo({ locationId: "a".repeat(32) });
});

const press = (name: string) => page.getByRole("button", { name }).click();
const area = page.getByText("The lists");

test("thanks for a report only when it has arrived, and then goes on", async () => {
  root.render(
    <ErrorBoundary componentName="Lists" onReset={onReset}>
      <Area />
    </ErrorBoundary>,
  );
  await expect.element(page.getByText("No such list")).toBeVisible();
  uploadDatabase.mockResolvedValueOnce(false);
  await press("Send crash report");
  await expect.element(page.getByRole("alert")).toBeVisible();
  uploadDatabase.mockResolvedValueOnce(true);
  await press("Send crash report");
  await expect.element(page.getByText("Thank you for your patience.")).toBeVisible();
  // The button is there because the boundary has an `onReset`. It runs the same retry as "Try
  // again", hence the one call that is expected below.
  await press("Continue");
  await expect.element(area).toBeVisible();
  expect(onReset).toHaveBeenCalledOnce();
});

test("an area that its owner brought back shows again; its database stays out of the report", async () => {
  // Both renders give the same component in the same place, so React keeps the crashed boundary
  // with its state. Only the timestamp changes, from 1 to 2, and that resets it.
  const boundary = (lastRetryTimestamp: number) => (
    <ErrorBoundary disableDataDumps componentName="Weather" lastRetryTimestamp={lastRetryTimestamp}>
      <Area />
    </ErrorBoundary>
  );
  root.render(boundary(1));
  await press("Send crash report");
  await expect.element(page.getByText("Thank you for your patience.")).toBeVisible();
  // Without `onReset` there is nothing to continue with, and the area waits for its owner.
  await expect.element(page.getByRole("button", { name: "Continue" })).not.toBeInTheDocument();
  expect(uploadDatabase).not.toHaveBeenCalled();
  // Has to come before the render, which draws the area at once and would crash again.
  isBroken = false;
  root.render(boundary(2));
  await expect.element(area).toBeVisible();
});

test("a screen that cannot be drawn gives way to the next that somebody opens", async () => {
  root.render(
    <ErrorBoundary componentName="Lists">
      <Area />
    </ErrorBoundary>,
  );
  await expect.element(page.getByText("No such list")).toBeVisible();
  isBroken = false;
  // The new path makes the page call `onLeft`, which draws the children again without `onReset`.
  history.push("/lists/other");
  await expect.element(area).toBeVisible();
});

test("an area whose code did not come is asked for again by whoever tries again", async () => {
  const load = vi.fn(async () => ({ default: () => <p>The lists</p> }));
  const failure = new Error("No network");
  // Three failures last through the first retry, and the second retry gets the screen.
  load.mockRejectedValueOnce(failure).mockRejectedValueOnce(failure).mockRejectedValueOnce(failure);
  const Screen = lazyScreen(load);
  await Screen.preload();
  root.render(
    <Suspense>
      <ErrorBoundary componentName="Lists">
        <Screen />
      </ErrorBoundary>
    </Suspense>,
  );
  await expect.element(page.getByText("No network")).toBeVisible();
  await press("Try again");
  // The text alone would prove nothing, as it was visible before the press. The third call shows
  // that the retry has asked for the code again.
  await vi.waitFor(() => expect(load).toHaveBeenCalledTimes(3));
  await expect.element(page.getByText("No network")).toBeVisible();
  await press("Try again");
  await expect.element(area).toBeVisible();
});

test("offers a customer's own support line to areas that tell their place", async () => {
  root.render(
    <ErrorBoundary componentName="Lists">
      <Area />
    </ErrorBoundary>,
  );
  await expect.element(page.getByRole("button", { name: `${SUPPORT_NUMBER} Ext. 1` })).toBeVisible();
  // The new key makes React mount another boundary. The crashed one would be kept otherwise, and
  // it reads the store only when it catches an error.
  root.render(
    <ErrorBoundary key="other" componentName="Lists" mapStateToErrors={() => ({ listInstanceId: "L1" })}>
      <Area />
    </ErrorBoundary>,
  );
  await expect.element(page.getByRole("button", { name: QWL_SUPPORT_NUMBER })).toBeVisible();
  // The first boundary has logged the same signature without a `listInstanceId`, so the last entry
  // is the one to check.
  const logged = recentEntries().filter(({ signature }) => signature === "RENDER_FAILED");
  expect(logged.at(-1)?.fields).toMatchObject({ area: "Lists", listInstanceId: "L1" });
});

test("guards against whatever is thrown, also against nothing", async () => {
  const Odd = () => {
    // The boundary turns this into an `Error` with the message "undefined". Kept as it is, the
    // value would be falsy, and `render` would return the children again.
    throw undefined;
  };
  root.render(
    <ErrorBoundary componentName="Lists">
      <Odd />
    </ErrorBoundary>,
  );
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
});
