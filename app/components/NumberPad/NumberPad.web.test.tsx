import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { NumberPad } from "./index";

const root = emptyPlace();
const onEnter = vi.fn();
beforeEach(() => {
  onEnter.mockClear();
});

const press = async (...keys: readonly string[]) => {
  for (const name of keys) await page.getByRole("button", { name, exact: true }).click();
};
const display = page.getByRole("status");

test.each([
  { name: "everything", keys: "007", shown: "007", value: 7, validator: undefined },
  { name: "up to 100", keys: "1000", shown: "100", value: 100, validator: (value: number) => value <= 100 },
  { name: "up to 50", keys: "60", shown: "6", value: 6, validator: (value: number) => value <= 50 },
])("takes $name", async ({ keys, shown, value, validator }) => {
  root.render(
    <NumberPad primaryActionButtonText="Enter" onPrimaryActionButtonPress={onEnter} validator={validator} />,
  );
  await expect.element(page.getByRole("button", { name: "Enter" })).toBeDisabled();
  await press(...keys.split(""));
  await expect.element(display).toHaveTextContent(shown);
  await press("Enter");
  expect(onEnter).toHaveBeenCalledExactlyOnceWith(value);
});

test.each([
  ["1.5", 1],
  ["9800,50", 9800],
  ["3-4", 3],
])("%s from a keyboard is refused with a word, and never another number", async (keys, whole) => {
  root.render(<NumberPad takesFocus primaryActionButtonText="Enter" onPrimaryActionButtonPress={onEnter} />);
  await expect.element(page.getByRole("button", { name: "Enter" })).toBeVisible();
  await userEvent.keyboard(`${keys}{Enter}`);
  await expect.element(display).toHaveTextContent(keys);
  await expect.element(page.getByRole("alert")).toHaveTextContent("Whole numbers only");
  await expect.element(page.getByRole("button", { name: "Enter" })).toBeDisabled();
  expect(onEnter).not.toHaveBeenCalled();
  await userEvent.keyboard(`${"{Backspace}".repeat(keys.length - String(whole).length)}{Enter}`);
  expect(onEnter).toHaveBeenCalledExactlyOnceWith(whole);
});

test("deletes, clears, and takes digits and Enter from a keyboard", async () => {
  root.render(<NumberPad primaryActionButtonText="Enter" onPrimaryActionButtonPress={onEnter} />);
  await press("Delete", "4", "2", "Delete");
  await expect.element(display).toHaveTextContent("4");
  await userEvent.keyboard("19{Backspace}");
  await expect.element(display).toHaveTextContent("41");
  await press("3");
  await userEvent.keyboard("{Enter}");
  expect(onEnter).toHaveBeenCalledExactlyOnceWith(413);
  await press("Clear");
  await expect.element(page.getByRole("button", { name: "Enter" })).toBeDisabled();
});
