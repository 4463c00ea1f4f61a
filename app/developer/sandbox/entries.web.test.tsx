/*
 * Draws two sandbox entries in a browser page and works them by their visible words. One test
 * changes the number of rows in an open sheet, the other makes an area fail and recover.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { PromisePortal } from "../../components";
import { emptyPlace } from "../../testing/place";
import bottomSheet from "./entries/BottomSheet";
import errorBoundary from "./entries/ErrorBoundary";
import type { SandboxEntry } from "./types";

const root = emptyPlace({ fillsPage: true, onCaughtError: () => {} });

const draw = ({ components }: SandboxEntry, name: string) => {
  const record = components[name];
  // A record is either the component itself or an object that holds it. A name that the entry
  // lacks leaves nothing to draw.
  const Sample = record && "component" in record ? record.component : record;
  root.render(<PromisePortal.Provider>{Sample && <Sample />}</PromisePortal.Provider>);
};
const button = (name: string) => page.getByRole("button", { name, exact: true });

test("an open sheet takes other rows", async () => {
  draw(bottomSheet, "BottomSheet Sandbox");
  await button("Show BottomSheet").click();
  const rows = page.getByText("Daytona Beach");
  // Waits for the open sheet first, since elements() reads the page at once. The later counts
  // poll, as the rows change only after the press.
  await expect.element(button("Set to 2 items")).toBeVisible();
  expect(rows.elements()).toHaveLength(50);
  await button("Set to 2 items").click();
  await expect.poll(() => rows.elements().length).toBe(2);
  await button("Set to 50 items").click();
  await expect.poll(() => rows.elements().length).toBe(50);
});

test("an area that fails gives way to the crash page, and comes back", async () => {
  draw(errorBoundary, "Basic");
  await expect.element(page.getByText("No Issue")).toBeVisible();
  await button("Trigger Error").click();
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
  await button("Try again").click();
  await expect.element(page.getByText("No Issue")).toBeVisible();
});
