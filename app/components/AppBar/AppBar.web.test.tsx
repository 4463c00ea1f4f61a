import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { APP_BAR_HEIGHT } from "../barMetrics";
import { AppBar, FloatingMenu } from "./index";

const root = emptyPlace();

const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = page.getByRole("searchbox", { name: "Search..." });

test("searches inside the bar, clears, and gives the title back", async () => {
  await page.viewport(390, 844);
  const heard: string[] = [];
  const onSearchEntered = vi.fn();
  root.render(
    <AppBar title="Labels" onSearchChanged={(text) => heard.push(text)} onSearchEntered={onSearchEntered}>
      <AppBar.ActionButton iconName="plus" accessibilityLabel="Add" />
    </AppBar>,
  );
  await button("Search").click();
  await expect.element(field).toHaveFocus();
  await expect.element(page.getByText("Labels")).not.toBeInTheDocument();
  await expect.element(button("Add")).not.toBeInTheDocument();
  await field.fill("soup");
  await button("Clear search").click();
  await expect.element(field).toHaveFocus();
  await expect.element(button("Clear search")).not.toBeInTheDocument();
  await field.fill("rice");
  await button("Back button").click();
  await expect.element(page.getByRole("heading", { name: "Labels" })).toBeVisible();
  expect(heard).toEqual(["soup", "", "rice", ""]);
  expect(onSearchEntered).toHaveBeenCalledOnce();
  await expect.element(button("Search")).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  await expect.element(button("Search")).toHaveFocus();
});

test("a long title stays inside the bar", async () => {
  await page.viewport(390, 844);
  root.render(
    <AppBar title={"Prep room, beside the walk-in cooler. ".repeat(5)} onBackButtonPressed={() => {}} />,
  );
  const title = page.getByRole("heading");
  await expect.element(title).toBeVisible();
  expect(title.element().getBoundingClientRect().height).toBeLessThanOrEqual(APP_BAR_HEIGHT);
});

test("many actions break no word of the title", async () => {
  await page.viewport(390, 844);
  const title = page.getByRole("heading", { name: "Übernehmen" });
  const measure = async (names: readonly string[]) => {
    root.render(
      <AppBar title="Übernehmen" onBackButtonPressed={() => {}}>
        {names.map((name) => (
          <AppBar.ActionButton key={name} iconName="plus" accessibilityLabel={name} />
        ))}
      </AppBar>,
    );
    await expect.poll(() => page.getByRole("button").elements()).toHaveLength(names.length + 1);
    return title.element().getBoundingClientRect().height;
  };
  expect(await measure(["Add", "Edit", "Sort", "Print", "Delete"])).toBe(await measure([]));
});

test("an open search can lead back from the screen, and cannot stay where it is not allowed", async () => {
  const onBack = vi.fn();
  const onSearchEntered = vi.fn();
  const props = { title: "Labels", onSearchChanged: () => {}, onBackButtonPressed: onBack, onSearchEntered };
  root.render(<AppBar {...props} showSearchInit backOnSearch searchValue="rice" />);
  await expect.element(field).toHaveValue("rice");
  await button("Back button").click();
  expect(onBack).toHaveBeenCalledOnce();
  await expect.element(field).toHaveValue("rice");
  root.render(<AppBar {...props} showSearchInit backOnSearch closeSearch searchValue="rice" />);
  await page.getByRole("heading", { name: "Labels" }).click();
  expect(onBack).toHaveBeenCalledTimes(2);
  expect(onSearchEntered).toHaveBeenCalledOnce();
});

test("a menu of one entry runs it, one of several lets its page choose", async () => {
  const first = vi.fn();
  const choose = vi.fn();
  root.render(<FloatingMenu menuConfig={[{ menuText: "Sort", onPress: first }]} setMenuItemIndex={choose} />);
  await page.getByRole("menuitem", { name: "Sort" }).click();
  expect(first).toHaveBeenCalledOnce();
  const menuConfig = ["Name", "Date"].map((menuText) => ({ menuText, onPress: first }));
  root.render(<FloatingMenu menuConfig={menuConfig} menuIndex={0} setMenuItemIndex={choose} />);
  await expect.element(page.getByRole("menuitemradio", { name: "Name" })).toBeChecked();
  await page.getByRole("menuitemradio", { name: "Date" }).click();
  expect(choose).toHaveBeenCalledExactlyOnceWith(1, first);
});
