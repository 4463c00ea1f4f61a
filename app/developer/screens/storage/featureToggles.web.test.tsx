import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { darkTheme } from "../../../components";
import { setFeatureToggles } from "../../../state/featureToggles";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen } from "../../../testing/screen";
import FeatureTogglesTools from "./FeatureTogglesTools";
import * as overrides from "./toggleOverrides";

vi.mock("./toggleOverrides", { spy: true });

const toggle = (name: string) => page.getByRole("switch", { name });
const button = (name: string) => page.getByRole("button", { name, exact: true });
const UNDO = "Back to the server's values";

test("toggles are found by a part of their name, switched, added and given back", async () => {
  const stored = new Set<string>();
  vi.mocked(overrides.readOverrides).mockImplementation(async () => [...stored]);
  vi.mocked(overrides.overrideToggle).mockImplementation(async (name) => void stored.add(name));
  vi.mocked(overrides.revertOverrides).mockImplementation(async () => stored.clear());
  const { store, place, show } = drawScreen(<FeatureTogglesTools />);
  store.dispatch(setFeatureToggles({ ITEM_10: 0, ITEM_2: 1, ARABIC: 1 }));
  const names = () =>
    page
      .getByRole("switch")
      .all()
      .map((row) => row.element().ariaLabel);
  await expect.poll(names).toEqual(["ARABIC", "ITEM_2", "ITEM_10"]);
  await page.getByRole("searchbox").fill("item");
  await expect.poll(names).toEqual(["ITEM_2", "ITEM_10"]);

  await expect.element(button(UNDO)).not.toBeInTheDocument();
  await toggle("ITEM_2").click();
  expect(overrides.overrideToggle).toHaveBeenLastCalledWith("ITEM_2", false);
  await expect.element(button(UNDO)).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
  show(darkTheme);
  expect(await findFlaws(place)).toEqual([]);
  await button(UNDO).click();
  await expect.element(button(UNDO)).not.toBeInTheDocument();

  await button("Add feature toggle").click();
  await userEvent.keyboard("NEW{Enter}");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(overrides.overrideToggle).toHaveBeenLastCalledWith("NEW", true);
});

test("a toggle that could not be set stays as it is, and somebody hears of it", async () => {
  const writing = deferred<void>();
  vi.mocked(overrides.readOverrides).mockResolvedValue([]);
  vi.mocked(overrides.overrideToggle).mockReturnValue(writing.promise);
  const { store } = drawScreen(<FeatureTogglesTools />);
  store.dispatch(setFeatureToggles({ ARABIC: 1 }));
  await toggle("ARABIC").click();
  writing.reject(new Error("No room"));
  await expect.element(page.getByText("The toggle could not be set.")).toBeVisible();
  await expect.element(toggle("ARABIC")).toBeChecked();
});
