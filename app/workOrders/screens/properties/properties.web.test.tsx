/*
 * Runs the work order screens in a real browser, against answers that stand in for the stored
 * data. Each test calls open with its items, acts through the page as a person would, and then
 * checks what is shown, what was written and which path is open. The helpers share the screen that
 * open draws, so open has to come before any helper that reads it. Changes made by another device
 * are played by replacing answers and then reporting changed rows.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { toGlobalId } from "../../../core/globalId";
import { setTranslationTable } from "../../../core/translator";
import { dbManager } from "../../../database";
import { failing, type Fields } from "../../../testing/answers";
import { stopClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import WorkOrders from "../WorkOrders";

let screen: TestScreen;
/**
 * Never set back between tests. When the whole file runs, the first test uses 1 to 4, so the first
 * "Repaired by" gets the number 5 and can't pick up an answer kept from an earlier item.
 */
let count = 0;

/** An item of a work order. Each has its own id, since unsaved answers are kept when a screen closes. */
const item = (type: string, name: string, { template, ...more }: Fields & { template?: Fields } = {}) => ({
  id: toGlobalId("WorkOrderInstanceProperty", `${name} ${(count += 1)}`),
  ...more,
  templateProperty: { id: name, type, name, isRequired: false, ...template },
});
const required = { template: { isRequired: true } };

const PATH = "/workOrders/workOrderInstances/freezer";

/**
 * Draws the work order with these items and signs somebody in. The answers given by a test are
 * spread last, so they replace the defaults, for example with a write that fails.
 */
const open = (instanceProperties: readonly ReturnType<typeof item>[], answers: Fields = {}) => {
  let properties = instanceProperties;
  const order = { id: "freezer", name: "Freezer is warm", isActive: true };
  screen = drawScreen(<WorkOrders />, {
    path: PATH,
    answers: {
      workOrderInstances: [order],
      // A function, so that each read returns the items with the answers written so far. A fixed
      // object would bring back the unanswered ones.
      workOrderInstance: () => ({ ...order, instanceProperties: properties }),
      listTemplates: [],
      // Plays the saving of an answer. A property of null clears the completion time and the
      // person, and any other value sets the time to 5000. A time in the input wins over both,
      // since it is spread later: a running stopwatch sends null and so stays unanswered although
      // it has a value.
      updateWorkOrderInstanceProperty: ({ input }: { readonly input: Fields }) => {
        const isEmpty = input.property === null;
        const answered = {
          id: input.id,
          completionTimestamp: isEmpty ? null : 5000,
          ...(input.completionTimestamp !== undefined && { completionTimestamp: input.completionTimestamp }),
          person: isEmpty ? null : ana,
          [typeof input.property === "string" ? "propertyText" : "propertyDouble"]: input.property,
        };
        properties = properties.map((one) =>
          one.id === input.id ? { ...one, ...answered, id: one.id } : one,
        );
        return { workOrderInstanceProperty: answered };
      },
      ...answers,
    },
  });
  screen.signIn();
};
const inRow = (name: string) => page.getByRole("group", { name, exact: true });
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
/**
 * A locator looks for its element only when it is used, so it can be made here, before any screen
 * is drawn, and serves all tests.
 */
const close = button("Close work order");
/**
 * The inputs of all writes in their order, answers and closings alike, so a test can see that an
 * answer was written before the work order was closed.
 */
const written = () => screen.writes.map(({ input }) => input);
const pathname = () => screen.store.history.location.pathname;
/**
 * Lets the work order vanish as if another device had deleted it. The empty answers and the state
 * that the database reports have to be in place before the rows are reported as changed, since the
 * screen reads them in response.
 */
const deleteElsewhere = () => {
  Object.assign(screen.answers, { workOrderInstances: [], workOrderInstance: null });
  const state = { isGone: 1, refusal: "WORK_ORDER_GONE" };
  vi.spyOn(dbManager.connections.read, "runQuery").mockResolvedValue([state]);
  return screen.changeRows();
};
const lost = (typed: string) => `This work order was deleted. This answer was not saved. ${typed}`;

test("a work order closes once, when all that is required is answered, and is left", async () => {
  const time = stopClock();
  // Holds back the reply to the closing, so that the second press of the double click falls into
  // the time when the first is still being sent.
  const closing = deferred<object>();
  const readOnly = [item("TEXT", "Unplug it first."), item("SUBTITLE", "Repair"), item("FORMULA", "Total")];
  open([...readOnly, item("YES_NO", "Is it empty?", required)], {
    submitWorkOrderInstance: () => closing.promise,
  });
  await expect.element(page.getByText("Unplug it first.")).toBeVisible();
  await expect.element(close).toBeDisabled();
  await inRow("Is it empty?").getByRole("button", { name: "Required" }).click();
  await expect.element(page.getByText("Required to close work order")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  expect(await findFlaws(screen.place)).toEqual([]);

  await inRow("Is it empty?").getByRole("radio", { name: "Yes" }).click();
  await expect.element(close).toBeEnabled();
  await inRow("Is it empty?").getByRole("button", { name: "property menu button" }).click();
  await page.getByText("Clear response").click();
  // Clearing has removed the completion time again, so the required item counts as open once more.
  await expect.element(close).toBeDisabled();
  await time.advance(1000);
  await inRow("Is it empty?").getByRole("radio", { name: "Yes" }).click();
  await close.dblClick();
  closing.resolve({});
  await expect.poll(pathname).toBe("/workOrders/workOrderInstances");
  await expect.element(page.getByText("Work order closed")).toBeVisible();
  // "Yes" is stored as 1 and clearing as null. The second "Yes" and the closing come after these
  // two, so only the start is compared here.
  expect(written().slice(0, 2)).toMatchObject([{ property: 1 }, { property: null }]);
  // The list must match in length as well, so a second closing from the double click would fail
  // the test.
  expect(screen.writes.filter(({ name }) => name === "submitWorkOrderInstance")).toMatchObject([
    { input: { id: "freezer" }, personId: ana.id },
  ]);
});

test("a work order with items left to answer closes only when somebody says that the work is done", async () => {
  open([item("SHORT_ENTRY", "Repaired by")], { submitWorkOrderInstance: {} });
  // "No" comes first, since it has to leave the work order open for the second round. That round
  // finds the list of writes still empty, which shows that "No" sent nothing.
  for (const answer of ["No", "Yes"]) {
    await close.click();
    await expect.element(page.getByText("Is the work done?")).toBeVisible();
    expect(written()).toEqual([]);
    await button(answer).click();
  }
  await expect.poll(pathname).toBe("/workOrders/workOrderInstances");
  expect(written()).toMatchObject([{ id: "freezer" }]);
});

test("that an item is required can be read beside its control, in any language", async () => {
  // Registered before the table is changed, so that the later tests get English back even if this
  // one fails.
  onTestFinished(() => setTranslationTable("en", {}));
  setTranslationTable("ru", { Required: "Обязательно" });
  open([item("YES_NO", "Is it empty?", required)]);
  const mark = page.getByText("Обязательно");
  for (const width of [320, 340, 360, 380, 400]) {
    await page.viewport(width, 640);
    await expect.element(mark).toBeVisible();
    // A text that is cut off counts as visible, but its content is then wider than its box.
    // Comparing the two widths finds that, and the message names the screen width at which it
    // happened.
    const { scrollWidth, clientWidth } = mark.element();
    expect(scrollWidth, String(width)).toBeLessThanOrEqual(clientWidth);
  }
});

test("a number goes through the number pad, and not applicable takes it back", async () => {
  open([item("NUMBER", "Cost"), item("MEASUREMENT", "Temperature")]);
  await inRow("Temperature")
    .getByRole("button", { name: /Manual/ })
    .click();
  await expect.element(page.getByRole("dialog")).toBeVisible();
  await userEvent.keyboard("38{Enter}");
  await inRow("Temperature").getByRole("button", { name: "Temperature 38" }).click();
  await button("Mark as N/A").click();
  await expect.element(inRow("Temperature").getByRole("button", { name: /Manual/ })).toBeVisible();
  // The number pad writes 38 as a number, and marking the item as not applicable writes null.
  expect(written().map(({ property }) => property)).toEqual([38, null]);
});

test("a stopwatch that runs has a start and no end, and keeps the work order open", async () => {
  open([item("STOPWATCH", "Heating up")]);
  await button("Heating up Start timer").click();
  await expect.element(button(/^Heating up Stop/)).toBeVisible();
  // The start is in the property, and the null completion time keeps the item open.
  await expect.poll(written).toMatchObject([{ property: expect.any(Number), completionTimestamp: null }]);
  // The stopwatch isn't required, so the button can be pressed. It is the saving of all answers
  // that stops the closing, before the question is asked.
  await close.click();
  await expect.element(page.getByText(/^A stopwatch is still running/)).toBeVisible();
  expect(pathname()).toBe(PATH);
});

test("one tap saves what is being typed and closes the work order", async () => {
  open([item("SHORT_ENTRY", "Serial number", required)], { submitWorkOrderInstance: {} });
  await expect.element(close).toBeDisabled();
  // Filling the field doesn't leave it. The button becomes enabled from the entered text alone,
  // and the press on it has to save that text first.
  await page.getByRole("textbox", { name: "Serial number" }).fill("K-12");
  await close.click();
  await expect.poll(pathname).toBe("/workOrders/workOrderInstances");
  expect(written()).toMatchObject([{ property: "K-12" }, { id: "freezer" }]);
});

test("an answer that can't be saved stays, and keeps the work order open", async () => {
  const properties = [item("SHORT_ENTRY", "Repaired by"), item("YES_NO", "Is it empty?")];
  open(properties, { updateWorkOrderInstanceProperty: failing("The disk is full") });
  const field = page.getByRole("textbox", { name: "Repaired by" });
  await field.fill("Casco");
  await userEvent.tab();
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  await close.click();
  await expect.element(page.getByText("1 answer is not saved yet. It is marked in the list.")).toBeVisible();
  await expect.element(field).toHaveValue("Casco");
  expect(pathname()).toBe(PATH);
  const saved = { id: properties[0]?.id, propertyText: "Casco", completionTimestamp: 1, person: ana };
  // Replaces the failing write while the screen is open, so the next attempt succeeds without
  // anything being typed again.
  screen.answers.updateWorkOrderInstanceProperty = { workOrderInstanceProperty: saved };
  await button("Try again").click();
  await expect.element(page.getByText("This answer is not saved yet.")).not.toBeInTheDocument();
});

test("who changes the answer of another person says why, which the item's history tells", async () => {
  // The answer belongs to somebody other than the person signed in, which is what makes the app
  // ask for a reason.
  const answered = { propertyText: "Casco", completionTimestamp: 1, person: ben };
  const property = item("SHORT_ENTRY", "Repaired by", {
    ...answered,
    instance: { id: "freezer" },
    instancePropertyHistory: [
      {
        ...answered,
        propertyText: "Nobody",
        auditPerson: ana,
        createTimestamp: 2,
        auditComment: "They came",
      },
    ],
  });
  // The same record answers both queries: the list reads it as an item of the work order, the
  // history page reads it by itself.
  open([property], { workOrderInstanceProperty: property });
  await inRow("Repaired by").getByRole("button", { name: "property menu button" }).click();
  await page.getByText("Clear response").click();
  await page.getByRole("textbox", { name: "Reason" }).fill("Wrong firm");
  await button("Save").click();
  await expect.poll(written).toMatchObject([{ property: null, auditComment: "Wrong firm" }]);

  await button("Audit History Button").click();
  await expect.element(page.getByText("They came")).toBeVisible();
  await expect.element(page.getByText(/^Changed by Ana Ruiz/)).toBeVisible();
  // Two ways back are tried, the page's own button here and the browser's further down. Both have
  // to end at the work order.
  await button("Go back").click();
  await expect.element(close).toBeVisible();
  expect(pathname()).toBe(PATH);
  await button("Audit History Button").click();
  await expect.element(page.getByText("They came")).toBeVisible();
  window.history.back();
  await expect.element(close).toBeVisible();
  expect(pathname()).toBe(PATH);
  // Back stays within the area.
  screen.store.history.goBack();
  // The page's own button went up to the column before it opened the work order again, so the
  // column is the next step back.
  expect(pathname()).toBe("/workOrders/workOrderInstances");
});

test("what another device closes can only be read, and what was being typed is saved", async () => {
  open([item("SHORT_ENTRY", "Repaired by")]);
  await page.getByRole("textbox", { name: "Repaired by" }).fill("Casco");
  // Keeps the present function, so that the new one can add a completion time to whatever it
  // returns. Calling the replaced property by name would make it call itself without end.
  const read = screen.answers.workOrderInstance as () => Fields;
  screen.answers.workOrderInstance = () => ({ ...read(), completionTimestamp: 9 });
  await screen.changeRows();
  await expect.element(page.getByText(/^Closed: /)).toBeVisible();
  await expect.element(close).not.toBeInTheDocument();
  await expect.element(button("property menu button")).not.toBeInTheDocument();
  // The field was never left by hand, so this write comes from the change to a row that can only
  // be read.
  await expect.poll(written).toMatchObject([{ property: "Casco" }]);
});

// The last column holds functions, since the table is built before a screen exists. A text is
// begun by a click into its field, a number by opening the number pad.
test.each([
  ["SHORT_ENTRY", "Casco", () => page.getByRole("textbox").click()],
  ["NUMBER", "48.5", () => inRow("Repair").getByRole("button").first().click()],
])(
  "a %s that is being typed when another device deletes the work order is told",
  async (type, typed, begin) => {
    open([item(type, "Repair")], { updateWorkOrderInstanceProperty: failing("WORK_ORDER_GONE") });
    await begin();
    // Typed by keyboard and not filled in, because the same step has to work for a text field and
    // for the number pad.
    await userEvent.keyboard(typed);
    await deleteElsewhere();
    await expect.element(page.getByText(lost(typed))).toBeVisible();
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  },
);

test.each(["before", "after"])(
  "who changes another person's answer in a work order that is deleted %s the question for a reason reads so",
  async (moment) => {
    const answered = { propertyText: "Casco", completionTimestamp: 1, person: ben };
    const answers = { updateWorkOrderInstanceProperty: failing("WORK_ORDER_GONE") };
    open([item("SHORT_ENTRY", "Repaired by", answered)], answers);
    await page.getByRole("textbox", { name: "Repaired by" }).fill("Hill");
    // In the case "before" the text is still in its field when the work order goes. In the case
    // "after", leaving the field has already opened the question for a reason, which Escape then
    // dismisses. Both have to end with the same message, which repeats the typed text.
    if (moment === "after") {
      await userEvent.tab();
      await expect.element(page.getByRole("dialog")).toBeVisible();
    }
    await deleteElsewhere();
    if (moment === "after") await userEvent.keyboard("{Escape}");
    await expect.element(page.getByText(lost("Hill"))).toBeVisible();
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  },
);

test("what stands above the items leaves the room to whoever types on a phone with its keyboard up", async () => {
  // A height of 300 leaves about as much room as a phone with its keyboard up.
  await page.viewport(390, 300);
  open([item("YES_NO", "Is it empty?"), item("SHORT_ENTRY", "Repaired by")]);
  const field = page.getByRole("textbox", { name: "Repaired by" });
  await field.click();
  // A ratio of 1 asks for the whole field to be in view. The tabs above must have been scrolled
  // away to make room for it.
  await expect.element(field).toBeInViewport({ ratio: 1 });
  await expect.element(page.getByRole("tab", { name: "Items" })).not.toBeInViewport();
});
