import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { nowInSeconds } from "../../../core/time";
import { addToast } from "../../../core/toaster";
import { clock } from "../../../platform/clock";
import { pressWithEachFinger } from "../../../platform/launch/overlappingTaps.web";
import { failing, type Fields } from "../../../testing/answers";
import { type Checklist, openChecklist, savingItem, testItem } from "../../../testing/checklist";
import { stopClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { newFinger } from "../../../testing/fingers";
import { ana, asManager, ben } from "../../../testing/people";

pressWithEachFinger();

let checklist: Checklist;
let count = 0;

/** Opens a list with a freezer's temperature, followed by a number. */
const open = (freezer: Readonly<Record<string, unknown>> = {}) => {
  count += 1;
  const itemTemplate = {
    unit: "FAHRENHEIT",
    manualEntryEnabled: true,
    requireProbe: "NOT_ALLOWED",
    maxValue: 0,
  };
  checklist = openChecklist([
    testItem(`freezer${count}`, "MEASUREMENT", "Freezer", { itemTemplate, ...freezer }),
    testItem(`bread${count}`, "NUMBER", "Loaves of bread"),
  ]);
  checklist.saveItems = savingItem((answer) => ({ ...answer, completionTimestamp: 1, person: ana }));
};
const press = async (...names: readonly string[]) => {
  for (const name of names) await page.getByRole("button", { name, exact: true }).click();
};
const display = page.getByRole("dialog").getByRole("status");

test("a freezer and what comes after it are answered in one go", async () => {
  open();
  await press("Freezer Manual Input");
  await expect.element(page.getByText("Must be below 0°F")).toBeVisible();
  await press("minus", "1", "8");
  await expect.element(display).toHaveTextContent("-18");
  await press("Record & Next");
  await expect.element(page.getByRole("dialog").getByText("Loaves of bread")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Next", exact: true })).toBeDisabled();
  await userEvent.keyboard("12{Enter}");
  await expect.element(page.getByRole("button", { name: "Loaves of bread 12" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Freezer -18 °F" })).toHaveFocus();
  expect(checklist.changes()).toMatchObject([
    { itemResultId: `freezer${count}`, resultDouble: -18 },
    { itemResultId: `bread${count}`, resultDouble: 12 },
  ]);
  // Enter records the number, and doesn't press the button that then gets the focus back.
  await press("Loaves of bread 12", "1", "5");
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("button", { name: "Loaves of bread 15" })).toHaveFocus();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a number from a keyboard is read as a whole, and one that can be read in two ways is asked for again", async () => {
  open();
  await press("Loaves of bread Number type button");
  await userEvent.keyboard("1,250{Enter}");
  await expect.element(page.getByText("Not clear. Type 1250 or 1.25.")).toBeVisible();
  expect(checklist.changes()).toEqual([]);
  await userEvent.keyboard(".5{Enter}");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 1250.5 }]);
});

test("a number that could not be saved stays with its item", async () => {
  open();
  checklist.saveItems = failing("disk full");
  await press("Freezer Manual Input", "5", "Record & Next");
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  await expect.element(page.getByRole("alert").getByText("5", { exact: true })).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a thumb that came down before the other one has recorded types for the next food", async () => {
  open();
  await press("Freezer Manual Input", "1", "8");
  const [left, right] = [newFinger(), newFinger()];
  const touch = ({ touch: down }: typeof left, name: string) => {
    const { x, y } = page.getByRole("button", { name, exact: true }).element().getBoundingClientRect();
    return down(x + 20, y + 20);
  };
  await touch(left, "Record & Next");
  await touch(right, "2");
  await left.lift();
  await expect.element(page.getByRole("dialog").getByText("Loaves of bread")).toBeVisible();
  await right.lift();
  await expect.element(display).toHaveTextContent("2");
});

test("who types faster than numbers are saved has each with its food, and nobody else records them", async () => {
  const itemTemplate = { unit: "FAHRENHEIT", manualEntryEnabled: true, requireProbe: "NOT_ALLOWED" };
  const foods = ["Rice", "Soup", "Fish"];
  checklist = openChecklist(foods.map((food) => testItem(food, "MEASUREMENT", food, { itemTemplate })));
  const isSaved = deferred<void>();
  const answer = savingItem((change) => ({ ...change, completionTimestamp: 1, person: ana }));
  checklist.saveItems = (changes) => isSaved.promise.then(() => answer(changes));
  await press("Rice Manual Input", "2", "1", "Record & Next");
  // Whoever taps twice skips no food.
  await expect.element(page.getByRole("button", { name: "Next", exact: true })).toBeDisabled();
  await press("2", "2", "Record & Next", "2", "3");
  await expect.element(display).toHaveTextContent("23");

  checklist.signOut();
  await expect.element(display).not.toBeInTheDocument();
  checklist.signIn(ben);
  isSaved.resolve();
  await expect.element(page.getByRole("button", { name: /^Rice/ })).toHaveAttribute("aria-busy", "false");
  expect(checklist.changes()).toMatchObject([{ resultDouble: 21 }]);

  checklist.signIn(ana);
  await expect.element(page.getByRole("dialog").getByText("Fish")).toBeVisible();
  await press("Record");
  const numbers = [{ resultDouble: 21 }, { resultDouble: 22 }, { resultDouble: 23 }];
  await expect.poll(checklist.changes).toMatchObject(numbers);
  expect(checklist.writes.map(({ personId }) => personId)).toEqual([ana.id, ana.id, ana.id]);
});

test.each([
  [0, "Rice, reheated"],
  [1, "Soup"],
])(
  "what was typed ahead goes to no item once the answer has brought up another one (%i)",
  async (place, next) => {
    const itemTemplate = { unit: "FAHRENHEIT", manualEntryEnabled: true, requireProbe: "NOT_ALLOWED" };
    const again = testItem("again", "MEASUREMENT", "Rice, reheated", { itemTemplate, isDisplayed: false });
    const foods = ["Rice", "Soup", "Bread"].map((food) =>
      testItem(food, "MEASUREMENT", food, { itemTemplate }),
    );
    checklist = openChecklist(foods.toSpliced(place + 1, 0, again));
    const isSaved = deferred<void>();
    checklist.saveItems = async ([{ resultDouble } = {}]) => {
      await isSaved.promise;
      return [
        { id: "Rice", resultDouble, completionTimestamp: 1, person: ana },
        { id: "again", isDisplayed: true },
      ];
    };
    await press("Rice Manual Input", "2", "1", "Record & Next", "2", "2", "Record & Next", "4");
    await expect.element(display).toHaveTextContent("4");
    isSaved.resolve();
    await expect.element(page.getByRole("dialog").getByText(next, { exact: true })).toBeVisible();
    await expect.element(display).not.toHaveTextContent("4");
    expect(checklist.changes()).toMatchObject([{ resultDouble: 21 }]);
  },
);

test("a typed number waits for whoever measured it, and nobody else sees or signs it", async () => {
  open();
  await press("Freezer Manual Input", "1", "8");
  checklist.signOut();
  await expect.element(display).not.toBeInTheDocument();
  checklist.signIn(ben);
  await press("Loaves of bread Number type button", "7", "Record");
  await expect.poll(checklist.changes).toMatchObject([{ itemResultId: `bread${count}`, resultDouble: 7 }]);

  checklist.signIn(ana);
  await expect.element(display).toHaveTextContent("18");
  // A keyboard goes on at once.
  await userEvent.keyboard(".5{Enter}");
  await expect
    .poll(checklist.changes)
    .toMatchObject([{}, { itemResultId: `freezer${count}`, resultDouble: 18.5 }]);
  expect(checklist.writes.at(-1)?.personId).toBe(ana.id);

  await press("Loaves of bread Number type button");
  checklist.signOut();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("what only an administrator may type in is recorded by nobody who has lost that right", async () => {
  open({ itemTemplate: { unit: "FAHRENHEIT", requireProbe: "REQUIRED" } });
  checklist.signIn(asManager(ana));
  await page
    .getByRole("group", { name: "Freezer" })
    .getByRole("button", { name: "Item menu button" })
    .click();
  await page.getByRole("menuitem", { name: "Manual override" }).click();
  await press("confirm button", "1", "8");
  await expect.element(display).toHaveTextContent("18");
  checklist.signOut();
  await expect.element(display).not.toBeInTheDocument();
  checklist.signIn(ana);
  await press("Record");
  await expect.element(page.getByText("Manual entry is not allowed for this item.")).toBeVisible();
  await expect.element(display).toHaveTextContent("18");
  expect(checklist.changes()).toEqual([]);
});

test("what another person measured needs a reason, which doesn't change the time of the value, and a required item an answer", async () => {
  open({ resultDouble: 3, completionTimestamp: 1, person: ben });
  await press("Freezer 3 °F");
  await expect.element(page.getByRole("button", { name: "Mark as N/A" })).toBeDisabled();
  await press("4", "Record");
  await page.getByRole("textbox", { name: "Reason" }).fill("Door was open");
  stopClock(clock.now() + 3_600_000);
  await press("Save");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 4, auditComment: "Door was open" }]);
  expect(checklist.changes()[0]?.itemCompletionTimestamp).toBeLessThan(nowInSeconds() - 3000);
});

test("an answer that another person gave while the pad was open is replaced only with a reason", async () => {
  open();
  await press("Freezer Manual Input", "4");
  const { listInstance } = checklist.answers as {
    readonly listInstance: { readonly itemResults: readonly Fields[] };
  };
  const [freezer, ...others] = listInstance.itemResults;
  const measured = { ...freezer, resultDouble: 3, completionTimestamp: 1, person: ben };
  checklist.answers.listInstance = { ...listInstance, itemResults: [measured, ...others] };
  await checklist.changeRows();
  await expect.element(page.getByText("3 °F")).toBeInTheDocument();
  await press("Record");
  await page.getByRole("textbox", { name: "Reason" }).fill("Measured again");
  await press("Save");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 4, auditComment: "Measured again" }]);
});

test("a number stays with its item when whoever should say why was signed out", async () => {
  open({ resultDouble: 3, completionTimestamp: 1, person: ben });
  await press("Freezer 3 °F", "4", "Record");
  await expect.element(page.getByRole("textbox", { name: "Reason" })).toBeVisible();
  checklist.signOut();
  await expect.element(page.getByRole("alert").getByText("4", { exact: true })).toBeVisible();
  checklist.signIn(ben);
  await press("Try again");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 4 }]);
  expect(checklist.writes.at(-1)?.personId).toBe(ana.id);
});

test("a number whose reason was begun can be seen by others, and goes when its person gives it up", async () => {
  open({ resultDouble: 3, completionTimestamp: 1, person: ben });
  await press("Freezer 3 °F", "4", "Record");
  await page.getByRole("textbox", { name: "Reason" }).fill("Door w");
  checklist.signOut();
  await expect.element(page.getByRole("alert").getByText("4", { exact: true })).toBeVisible();
  checklist.signIn(ana);
  await press("Close", "Discard");
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  expect(checklist.changes()).toEqual([]);
});

test("a sensor answers with its newest reading, and says when it has none", async () => {
  const now = nowInSeconds();
  const device = (readingTimestamp: number) => ({
    id: "device",
    name: "Freezer sensor",
    simulation: "NONE",
    simulationSensitivity: "NONE",
    readings: [{ id: "reading", type: "TEMPERATURE", value: -18, readingTimestamp }],
  });
  const itemTemplate = { unit: "FAHRENHEIT", sensorEnabled: true, requireProbe: "NOT_ALLOWED" };
  const openWith = (time: number) =>
    open({ itemTemplate: { ...itemTemplate, sensorZone: { id: "zone", device: device(time) } } });
  openWith(now - 3700);
  await expect.element(page.getByText("Sensor Unavailable")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Freezer Sensor" })).toBeDisabled();
  checklist.close();
  openWith(now - 60);
  await press("Freezer Sensor");
  await expect
    .poll(checklist.changes)
    .toMatchObject([{ resultDouble: -0.4, peripheral: { type: "SENSOR" } }]);
});

test("a message keeps nobody from typing, whether it passes or waits for its reader", async () => {
  await page.viewport(390, 844);
  open();
  checklist.place.style.height = "844px";
  for (const timeOut of [8000, undefined]) {
    const content = `${timeOut ? "This" : "A"} long message that somebody has to read. `.repeat(3);
    checklist.store.dispatch(addToast({ toastId: String(timeOut), content, timeOut }));
  }
  await press("Freezer Manual Input", "8", "Record & Next", "1", "0", "Record");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 8 }, { resultDouble: 10 }]);
  await expect.element(page.getByText(/^A long message/)).toBeVisible();
});
