/*
 * Drives the label prep screen in a browser page, with server answers, sign-in and printing
 * replaced by doubles. The tests open the screen through `open`, pick a list, and then look at the
 * printing mocks, the recorded writes or the page itself. Expected quantities follow from
 * `formula` and the sales of the chosen list, which are 2000 for "list 2" and not entered for
 * "List 10".
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { sendJobError, submitToQueue } from "../../../printing/state/printerQueue";
import { stopClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { printJobOf } from "../../../testing/labels";
import { ana, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { openAtPrintTime } from "../../atPrintTime/openAtPrintTime";
import { createLabelPrinting } from "../../printing/labelPrinting";
import Labels from "../Labels";

// Vitest lifts these mocks above the imports, so the screen already gets the replaced modules when
// it loads.
vi.mock("../../printing/labelPrinting", () => ({ createLabelPrinting: vi.fn() }));
vi.mock("../../atPrintTime/openAtPrintTime", () => ({ openAtPrintTime: vi.fn() }));

const printing = {
  authenticateLabelAction: vi.fn(),
  fetchLabelDetails: vi.fn(),
  printLabels: vi.fn(),
};

beforeEach(async () => {
  // Set before each test, so the phone size of the last test can't carry over to another.
  await page.viewport(1280, 800);
  vi.mocked(createLabelPrinting).mockReturnValue(printing);
  // The reset drops recorded calls and changed results alike. Without it, `printed` would list
  // jobs of earlier tests, and the refusal set up in one test would last into the next.
  printing.fetchLabelDetails.mockReset().mockImplementation(async (found) => found);
  printing.printLabels.mockReset().mockResolvedValue(true);
});

/**
 * At sales of 2000 the usual units double, since `sales` is 1000 here. The label's id is its plain
 * name while the formula's id has a prefix, so using one id in place of the other shows up in the
 * assertions.
 */
const formula = (name: string, numUnits: number, unitsOnHand: number | null) => ({
  id: `formula ${name}`,
  numUnits,
  sales: 1000,
  minUnits: 1,
  round: "up",
  shouldPrint: true,
  label: { id: name, name, unit: "pans", unitsOnHand, template: { id: "t" } },
});
/**
 * The single formula only feeds the item count in the drawer. The rows of the opened list come
 * from the `prepListFormulas` answer instead.
 */
const prepList = (name: string, salesRevenue: number | null) => ({
  id: name,
  name,
  salesRevenue,
  formulas: [{ id: "F" }],
});

/**
 * Keys in `more` replace a whole default answer, so a test that passes `prepListFormulas` sees
 * just its own products.
 */
const open = async (more: object = {}) => {
  const screen = drawScreen(<Labels />, {
    path: "/labels",
    answers: {
      labelCategories: [],
      printers: [{ id: "P1" }],
      prepLists: [prepList("List 10", null), prepList("list 2", 2000)],
      prepListFormulas: [
        formula("Tomatoes", 4, 5),
        formula("Onions", 2, 1),
        formula("Croutons", 1, null),
        formula("Dressing", 2, 2),
        formula("Romaine", 1, null),
        formula("Lemons", 1, 9),
      ],
      ...more,
    },
  });
  await page.getByRole("tab", { name: "Label Prep" }).click();
  return screen;
};
/**
 * `exact` makes string names match in full and by case; it has no effect on a regular expression.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
/**
 * Reduces each print call to its label names and count, and checks on the way that the print is to
 * count as on hand.
 */
const printed = () =>
  printing.printLabels.mock.calls.map(([{ labels, count, countsAsOnHand }]) => {
    expect(countsAsOnHand).toBe(true);
    return [labels.map(({ name }: { readonly name: string }) => name), count];
  });

test("what must be prepped is printed, and isn't offered again while it is on its way", async () => {
  const { store, place } = await open();
  // The text of a drawer row is its name directly followed by its count, so "list 21 Items" below
  // is "list 2" with "1 Items". It comes before "List 10" although the answer has them the other
  // way round.
  const lists = page.getByRole("button", { name: /Items$/ });
  await expect
    .poll(() => lists.elements().map(({ textContent }) => textContent))
    .toEqual(["list 21 Items", "List 101 Items"]);
  await button(/^list 2/).click();
  await expect.element(button("Print Tomatoes")).toBeVisible();
  await expect.element(page.getByRole("img", { name: "Done" })).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
  await button("Print Tomatoes").click();
  // Tomatoes need 4 × 2000 / 1000 = 8, and 5 are there, which leaves 3.
  await expect.poll(printed).toEqual([[["Tomatoes"], 3]]);
  const job = printJobOf("job", "line", "Tomatoes");
  const jobs = job.jobs.map((entry) => ({ ...entry, label: { ...entry.label, id: "Tomatoes" } }));
  // The mocked printing puts nothing in the queue, so the job is added by hand, with the label id
  // that the row looks for.
  store.dispatch(submitToQueue({ ...job, jobs, countsAsOnHand: true }));
  await expect.element(button("Print Tomatoes")).toBeDisabled();
  // Tomatoes are left out as their job is still queued. Onions need 4 − 1 = 3 and Dressing 4 − 2 =
  // 2; Lemons have enough, and Croutons and Romaine aren't counted.
  await button("Print all").click();
  await expect.poll(printed).toEqual([
    [["Tomatoes"], 3],
    [["Onions"], 3],
    [["Dressing"], 2],
  ]);
  // A failed job no longer counts as on its way, so the product can be printed again.
  store.dispatch(sendJobError("job", "No printer", "GENERAL_ERROR"));
  await expect.element(button("Print Tomatoes")).toBeEnabled();
});

test("counts that are still there the next day say so", async () => {
  const time = stopClock();
  const countedAt = (name: string, at: number) => {
    const { label, ...rest } = formula(name, 2, 2);
    // The clock gives milliseconds, whereas the stored timestamp is in seconds.
    return { ...rest, label: { ...label, countedTimestamp: at / 1000 } };
  };
  const { answers, changeRows } = await open({
    prepListFormulas: [
      countedAt("Dressing", time.now()),
      countedAt("Lemons", time.now() - 60_000),
      formula("Croutons", 1, null),
    ],
  });
  await button(/^list 2/).click();
  await expect.element(button("Count Croutons")).toBeVisible();
  const old = page.getByText("Counts from 3/11/2026");
  expect(old.query()).toBeNull();
  // A full day in milliseconds. The note has to appear through the passing of time alone, without
  // new data.
  await time.advance(86_400_000);
  await expect.element(old).toBeVisible();
  // `time.now()` is a day later by now, so the only count left belongs to the new day.
  answers.prepListFormulas = [countedAt("Dressing", time.now())];
  await changeRows();
  await expect.element(old).not.toBeInTheDocument();
});

test("a label that asks for something is asked for as often as it is needed", async () => {
  const dressing = formula("Dressing", 2, 0);
  await open({
    prepListFormulas: [{ ...dressing, label: { ...dressing.label, requiresInput: true } }],
  });
  await button(/^list 2/).click();
  // The need is 2 × 2000 / 1000 − 0 = 4. It goes along as the quantity of the print-time form, and
  // nothing is printed directly.
  await button("Print Dressing").click();
  await expect
    .poll(() => vi.mocked(openAtPrintTime).mock.lastCall?.[1])
    .toMatchObject({ quantity: 4, countsAsOnHand: true });
  expect(printing.printLabels).not.toHaveBeenCalled();
});

test("what was refused is still to be printed", async () => {
  printing.printLabels.mockResolvedValue(false);
  await open();
  await button(/^list 2/).click();
  await button("Print Onions").click();
  // Waits for the attempt first, because the button is enabled before the press as well.
  await expect.poll(printed).toHaveLength(1);
  await expect.element(button("Print Onions")).toBeEnabled();
});

test("people count one product after another on the same keys, whoever is signed in meanwhile", async () => {
  const { writes, signIn } = await open();
  signIn(ana);
  await button(/^list 2/).click();
  await button("Count Croutons").click();
  const key = button("4").element();
  // The pad takes seven digits, so the 8 and the 9 are ignored. Enter then skips Dressing, which
  // has a count, and goes on to Romaine.
  await userEvent.keyboard("123456789{Enter}");
  await expect.element(page.getByRole("dialog", { name: "On hand: Romaine" })).toBeVisible();
  // The very same element proves that the pad stayed mounted between products.
  expect(button("4").element()).toBe(key);
  await userEvent.keyboard("4");
  signIn(ben);
  // Gives the change of person a frame to reach the screen; the 4 typed before must survive it.
  await new Promise(requestAnimationFrame);
  await userEvent.keyboard("{Enter}");
  await expect.poll(() => writes).toHaveLength(2);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(writes.map(({ input: { id, unitsOnHand } }) => [id, unitsOnHand])).toEqual([
    ["Croutons", 1234567],
    ["Romaine", 4],
  ]);
});

test("sales are entered for one list or, once confirmed, for all; counts can start over", async () => {
  const { writes } = await open();
  await button(/^List 10/).click();
  await button("Enter the sales").click();
  await button("9").click();
  await button("Save").click();
  await button("Enter the sales").click();
  await page.getByRole("checkbox").click();
  await userEvent.keyboard("8{Enter}");
  // The ticked box alone saves nothing for all lists; this answer to the question does.
  await button("YES, SET FOR ALL").click();
  await button("Start Over").click();
  // Differs from the button before only by case, which the exact match tells apart: this one
  // confirms.
  await button("START OVER").click();
  await expect
    .poll(() => writes)
    .toMatchObject([
      { name: "updatePrepListSales", input: { id: "List 10", salesRevenue: 9, updateAll: false } },
      { name: "updatePrepListSales", input: { id: "List 10", salesRevenue: 8, updateAll: true } },
      { name: "resetPrepList", input: { prepListId: "List 10" } },
    ]);
});

// Each row gives the word for the title, the button that opens the keys and the one that saves.
// Croutons end with "Next" because Romaine is still uncounted.
test.each([
  ["count", "Count Croutons", "Next"],
  ["sales figure", /^Sales/, "Save"],
])("a press beside the keys closes them, but never takes a %s away", async (_, name, finish) => {
  const time = stopClock();
  const pressBeside = async () => {
    await time.advance(1000);
    await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  };
  const { writes } = await open();
  await button(/^list 2/).click();
  await button(name).click();
  await pressBeside();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await button(name).click();
  await button("7").click();
  // With a 7 entered, the same press must leave the dialog open, or the finishing button below
  // would be gone.
  await pressBeside();
  await button(finish).click();
  await expect.poll(() => writes).toHaveLength(1);
});

test("on a phone the list has the screen to itself", async () => {
  await page.viewport(390, 844);
  await open();
  await button(/^list 2/).click();
  await expect.element(button("Print Tomatoes")).toBeVisible();
  await button("Go back").click();
  await expect.element(button(/^List 10/)).toBeVisible();
  await button(/^list 2/).click();
  await expect.element(button("Print Tomatoes")).toBeVisible();
  // The system's Back has to do the same as the button on the screen.
  window.history.back();
  await expect.element(button(/^List 10/)).toBeVisible();
});
