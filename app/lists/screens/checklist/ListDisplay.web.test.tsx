import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { clipboard } from "../../../platform/clipboard";
import { failing, type Fields } from "../../../testing/answers";
import { type Checklist, openChecklist, savingItem, testItem } from "../../../testing/checklist";
import { deferred } from "../../../testing/deferred";
import { ana } from "../../../testing/people";

/** Each test has its own items, since unsaved answers are kept when a screen closes. */
let check: string;
let entry: string;
let checklist: Checklist;
let tests = 0;

beforeEach(() => {
  tests += 1;
  check = `check${tests}`;
  entry = `entry${tests}`;
  checklist = openChecklist([
    testItem(check, "CHECKMARK", "Lights are on"),
    testItem(entry, "SHORT_ENTRY", "Soup"),
  ]);
});

const checkbox = page.getByRole("checkbox", { name: "Lights are on" });
const field = page.getByRole("textbox", { name: "Soup" });

test("a tap shows before it is written, and stays busy until then", async () => {
  const written = deferred<readonly Fields[]>();
  checklist.saveItems = () => written.promise;
  await checkbox.click();
  await expect.element(checkbox).toBeChecked();
  await expect.element(checkbox).toHaveAttribute("aria-busy", "true");
  written.resolve([{ id: check, resultDouble: 1, completionTimestamp: 1, person: ana }]);
  await expect.element(checkbox).not.toHaveAttribute("aria-busy", "true");
  await expect.element(checkbox).toBeChecked();
});

test("an answer that could not be written says so, keeps what was typed, and can be tried again", async () => {
  checklist.saveItems = failing("disk full");
  await checkbox.click();
  await field.fill("Tomato");
  await userEvent.tab();
  await expect.poll(() => page.getByText("This answer is not saved yet.").elements()).toHaveLength(2);
  await expect.element(checkbox).not.toBeChecked();
  await expect.element(field).toHaveValue("Tomato");

  checklist.saveItems = savingItem(() => ({
    resultText: "Tomato",
    completionTimestamp: 1,
    person: ana,
  }));
  await page.getByRole("button", { name: "Try again" }).last().click();
  await expect.poll(() => page.getByText("This answer is not saved yet.").elements()).toHaveLength(1);
  expect(checklist.changes().at(-1)).toMatchObject({ itemResultId: entry, resultText: "Tomato" });
});

test("what was typed is saved when the list is left at once", async () => {
  await field.fill("Chowder");
  expect(checklist.changes()).toEqual([]);
  checklist.close();
  await expect.poll(checklist.changes).toMatchObject([{ itemResultId: entry, resultText: "Chowder" }]);
});

test("a list that is taken away says so and takes no more answers; what was being typed can be copied", async () => {
  const copied = vi.spyOn(clipboard, "write").mockResolvedValue();
  checklist.saveItems = failing("The list is gone");
  await field.fill("Tomato");
  checklist.answers.listInstance = { ...(checklist.answers.listInstance as Fields), isActive: false };
  await checklist.changeRows();
  await expect.element(page.getByText(/takes no more answers/)).toBeVisible();
  await expect.element(checkbox).toBeDisabled();
  await expect.element(page.getByText("This answer was not saved.")).toBeVisible();
  await expect.element(page.getByText("Tomato")).toBeVisible();
  await page.getByRole("button", { name: "Copy" }).click();
  expect(copied).toHaveBeenCalledWith("Tomato");
});
