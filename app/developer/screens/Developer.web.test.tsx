/*
 * Draws the developer screen in a browser page and drives it as a person would, by its navigation
 * rows and its "Restart" button. The tests compare what the rows mark as open with the path in the
 * store's history, and check that the restart waits for consent.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { restart } from "../../platform/restart";
import { drawScreen } from "../../testing/screen";
import { menuItems } from "../menu";
import Developer from "./Developer";

/**
 * The exact match matters, as "Printers" is also a part of "Local Printers" and "Cloud Printers".
 */
const row = (name: string) => page.getByRole("navigation").getByRole("button", { name, exact: true });

test("the tools open with the first of them, each at its path", async () => {
  await page.viewport(1280, 800);
  const { store } = drawScreen(<Developer />, { path: "/developer" });
  // A function, since the location changes during the test and has to be read anew.
  const path = () => store.history.location.pathname;
  const [first] = menuItems;
  await expect.element(row(first?.text ?? "")).toHaveAttribute("aria-current", "page");
  expect(path()).toBe(`/developer/${first?.path}`);

  await expect.element(row("Local Printers")).not.toBeInTheDocument();
  await row("Printers").click();
  await row("Cloud Printers").click();
  expect(path()).toBe("/developer/printers/cloud");
  // A path that no item has must lead back to the first tool.
  store.history.push("/developer/unknown");
  await expect.element(row(first?.text ?? "")).toHaveAttribute("aria-current", "page");
});

test("no item's path begins as another's, which would show both as open", () => {
  // With paths such as "sync" and "sync-info", the second would begin as the first and be listed
  // here.
  const paths = menuItems.map(({ path }) => path);
  expect(paths.filter((path) => paths.some((other) => other !== path && path.startsWith(other)))).toEqual([]);
});

test("a restart asks about what somebody hasn't saved yet", async () => {
  const restarted = vi.spyOn(restart, "restart").mockReturnValue();
  // Refuses once and agrees from then on, so the first press must leave the application running
  // and the second must restart it.
  const ask = vi.fn<() => Promise<boolean>>().mockResolvedValueOnce(false).mockResolvedValue(true);
  const { store } = drawScreen(<Developer />, { path: "/developer/actions" });
  const saved = store.history.unsaved.hold(ask);
  const press = () => page.getByRole("button", { name: "Restart", exact: true }).click();
  await press();
  await expect.poll(() => ask.mock.calls).toHaveLength(1);
  expect(restarted).not.toHaveBeenCalled();
  await press();
  await expect.poll(() => restarted.mock.calls).toHaveLength(1);
  saved();
});
