/*
 * Checks in a real browser that the pickers appear with their option and forget their chips when
 * another is chosen.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { emptyPlace } from "../../../testing/place";
import { SelectOptions } from "./SelectOptions";

const root = emptyPlace({ fillsPage: true });
const choose = (name: string) => page.getByRole("radio", { name }).click();
/**
 * Exact, because "3" would otherwise match "13" or "30" too.
 */
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
/**
 * Gives the texts in document order, not in the order of pressing.
 */
const getPressed = () =>
  [...document.querySelectorAll('[aria-pressed="true"]')].map(({ textContent }) => textContent);

test("an option asks for its days only while it is chosen, and begins anew", async () => {
  root.render(<SelectOptions />);
  await choose("Monthly");
  // The second press on "3" takes it back, so only "1" remains.
  for (const day of ["3", "1", "3"]) await press(day);
  expect(getPressed()).toEqual(["1"]);

  await choose("Weekly");
  await press("Friday");
  expect(getPressed()).toEqual(["Friday"]);
  await choose("Daily");
  await expect.element(page.getByRole("button", { name: "Friday" })).not.toBeInTheDocument();
  await choose("Weekly");
  await expect.element(page.getByRole("button", { name: "Friday" })).toBeVisible();
  expect(getPressed()).toEqual([]);
});
