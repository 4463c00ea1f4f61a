/*
 * Drives the debug panel in a real browser, from the opened print flow down to a mocked
 * `printLabels`. Time comes from a driven clock, so the tests count the prints within an exact
 * span instead of waiting. `open` brings each test to the same start: the flow is shown, a maker
 * is signed in and the panel is on its first tab.
 */
import { useEffect } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { usePromisePortal } from "../../../components";
import { addTask } from "../../../peripherals/state/deviceManager";
import type { PrintObject } from "../../../printing/queue/PrintObject";
import { submitToQueue } from "../../../printing/state/printerQueue";
import { resetTimer, updatePersonalGraphQLToken } from "../../../state/auth/personAuth";
import { setFeatureToggle } from "../../../state/featureToggles";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { labelWith } from "../../../testing/labels";
import { ben, makersToken } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { createLabelPrinting } from "../../printing/labelPrinting";
import type { Label, PrintRequest } from "../../printing/PrintRequest";
import { openAtPrintTime } from "../openAtPrintTime";

// The factory gives a bare mock, so `beforeEach` has to supply its return value before a flow is
// opened.
vi.mock("../../printing/labelPrinting", () => ({ createLabelPrinting: vi.fn() }));

const time = driveClock();
const printLabels = vi.fn<(request: PrintRequest) => Promise<boolean>>();

// The mocks are shared by the tests of the file, so answers set by one test, such as a refusal,
// must be reset before the next.
beforeEach(async () => {
  await page.viewport(1280, 800);
  printLabels.mockReset().mockResolvedValue(true);
  const unused = vi.fn();
  vi.mocked(createLabelPrinting).mockReturnValue({
    printLabels,
    authenticateLabelAction: unused,
    // Gives the label back as it was found, so no details are looked up.
    fetchLabelDetails: async (found) => found as Label,
  });
});

const label = labelWith({ guest: { type: "TextInput", label: "Guest" } });

const Opener = () => {
  const { showPortalAsync } = usePromisePortal();
  // `void` makes the effect return undefined. React would otherwise get the promise where it
  // expects a cleanup function.
  useEffect(() => void openAtPrintTime(showPortalAsync, { label }), [showPortalAsync]);
  return null;
};

const button = (name: string) => page.getByRole("button", { name, exact: true });
const tab = (name: string) => page.getByRole("tab", { name });
/**
 * Clicks one after the other, since a later button may appear only after an earlier press.
 */
const press = async (...names: readonly string[]) => {
  for (const name of names) await button(name).click();
};
/** The number of prints in a span of time. */
const countPrints = async (milliseconds: number, begin?: () => Promise<void>) => {
  // Clears the calls but keeps the answer that was set. It comes before `begin`, so a print
  // started there is counted.
  printLabels.mockClear();
  await begin?.();
  await time.advance(milliseconds);
  return printLabels.mock.calls.length;
};

const open = async () => {
  const screen = drawScreen(<Opener />);
  const { store } = screen;
  store.dispatch(setFeatureToggle("MOBILE_LABELS_PRINT_DOES_NOT_EXIT", true));
  const signInMaker = () => {
    screen.signIn();
    store.dispatch(updatePersonalGraphQLToken(makersToken));
  };
  // The Debug button must be missing before the maker signs in, which shows that it depends on the
  // person and not on the flow.
  await expect.element(button("Print")).toBeVisible();
  await expect.element(button("Debug")).not.toBeInTheDocument();
  signInMaker();
  await press("Debug");
  await expect.element(tab("Render Config")).toHaveAttribute("aria-selected", "true");
  return { ...screen, signInMaker };
};

/**
 * Hides the page and shows it again at once. The second event matters: a loop that merely paused
 * would go on after it, and the test would count its prints.
 */
const hide = () => {
  const state = vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  document.dispatchEvent(new Event("visibilitychange"));
  state.mockRestore();
  document.dispatchEvent(new Event("visibilitychange"));
};

test("a print loop goes on until nobody looks at it, and the next label comes out once", async () => {
  const { signIn, signInMaker, signOut } = await open();
  // The ways to end the loop, in the order in which they are tried. `closed` has to stay last, as
  // the others go on using the open flow.
  const ends: Readonly<Record<string, () => unknown>> = {
    stopped: () => press("Stop the print loop"),
    "in the background": hide,
    "in another tab": () => tab("Formula Tool").click(),
    "without its panel": () => press("Debug"),
    "signed out": signOut,
    "somebody else signed in": () => signIn(ben),
    closed: () => press("Close"),
  };
  for (const [name, end] of Object.entries(ends)) {
    // Some ends sign the maker out or put somebody else in their place, so each round signs in
    // again.
    signInMaker();
    // Only opens the panel if it is gone. Pressing Debug while it is open would close it.
    if (!tab("Print Loop").query()) await press("Debug");
    await tab("Print Loop").click();
    await press("Start the print loop");
    // The interval at the start gives two prints in 2000 ms. This proves that the loop ran,
    // without which the zero below would mean nothing.
    expect(await countPrints(2000), name).toBe(2);
    await end();
    expect(await countPrints(2000), name).toBe(0);
    // One press on Print gives one label, so neither a leftover timer nor the ended loop adds to
    // it.
    if (name !== "closed") expect(await countPrints(2000, () => press("Print")), name).toBe(1);
  }
});

test("the loop prints at any interval, and never has more labels wait than the printers need", async () => {
  const { store, place } = await open();
  await tab("Print Loop").click();
  await press("Start the print loop", "50");
  // 1000 ms at an interval of 50 ms makes 20 prints.
  expect(await countPrints(1000)).toBe(20);
  // Each print counts as a touch, so nobody is signed out while the loop runs.
  expect(store.actions.filter(resetTimer.match)).toHaveLength(20);
  await press("Custom");
  const field = page.getByRole("textbox", { name: "Print Interval (ms)" });
  await field.fill("750 ms");
  await press("Close");
  await expect.element(button("Custom (750ms)")).toHaveAttribute("aria-pressed", "true");
  // The unit typed behind the number is ignored: 3000 / 750 = 4.
  expect(await countPrints(3000)).toBe(4);
  // None of these is a usable interval, so the dialog closes and 750 ms stays in force.
  for (const nothing of ["", "soon", "0", "-5"]) {
    await press("Custom (750ms)");
    await field.fill(nothing);
    await press("Close");
    await expect.element(field).not.toBeInTheDocument();
  }
  await expect.element(button("Custom (750ms)")).toBeVisible();

  const printer = { id: "line", typeIds: {}, interfaces: [], connected: [] };
  const job: Omit<PrintObject, "id"> = {
    numberToPrint: 1,
    jobs: [],
    labels: [],
    printer,
    location: { location: {} },
    log: () => {},
  };
  // Ten waiting jobs are just enough to reach the loop's limit, so its timer goes on but no print
  // starts.
  for (let count = 0; count < 10; count += 1) store.dispatch(submitToQueue({ ...job, id: `job ${count}` }));
  store.dispatch(
    addTask({ id: "a", tags: {}, priority: 1, type: "DISCOVERY", data: { interfaceKey: "BT", timeout: 1 } }),
  );
  expect(await countPrints(3000)).toBe(0);
  await expect.element(button("Task Queue (1)")).toBeVisible();
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  // With the queue empty the same loop prints again, without having been restarted.
  await press("Print Queue (10)", "clear all", "Close");
  expect(await countPrints(3000)).toBe(4);
});

test("after a print that was refused the loop leaves time to stop it", async () => {
  await open();
  await tab("Print Loop").click();
  await press("Start the print loop", "50");
  printLabels.mockResolvedValue(false);
  // The first try at 50 ms is refused and the loop then rests for 2000 ms, until about 2050. The
  // span ends before that.
  expect(await countPrints(2000)).toBe(1);
  printLabels.mockResolvedValue(true);
  // The rest is over shortly after this span begins, which leaves room for nearly 20 prints at 50
  // ms.
  expect(await countPrints(1000)).toBeGreaterThan(10);
});

test("formulas and variables follow what is entered, and another way to draw is gone with the panel", async () => {
  const { place } = await open();
  await page.getByRole("textbox", { name: "Guest" }).fill("Ana");
  await press("Skia");
  await page.getByRole("switch", { name: "Layout lines" }).click();
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  await tab("Render Context").click();
  await expect.element(page.getByText('"Ana"', { exact: true })).toBeVisible();
  await tab("Formula Tool").click();
  const formula = page.getByRole("textbox", { name: "Formula" });
  const result = page.getByRole("textbox", { name: "Result" });
  // Text after an equals sign is worked out, and other text comes back as it is. So `=Guest` gives
  // the entered name, but `guest` stays a word.
  for (const [text, value] of [
    ["=Guest", "Ana"],
    ["=2*3", "6"],
    ["guest", "guest"],
    ["", ""],
  ] as const) {
    await formula.fill(text);
    await expect.element(result).toHaveValue(value);
  }
  await formula.fill("=2*");
  await expect.element(page.getByRole("alert")).not.toBeEmptyDOMElement();
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);

  await press("Print");
  await expect.poll(() => printLabels.mock.lastCall?.[0]).toMatchObject({ rasterizer: "skia", debug: true });
  // Debug closes the panel here, which must drop the chosen renderer and the debug mark from the
  // next request.
  await press("Debug", "Print");
  // Waits for the second call, since `lastCall` would otherwise still be the first request.
  await expect.poll(() => printLabels.mock.calls.length).toBe(2);
  expect(printLabels.mock.lastCall?.[0]).toMatchObject({ rasterizer: undefined, debug: false });
});
