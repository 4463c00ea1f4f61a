/*
 * Draws the whole sandbox with small components of its own and uses it as a person would, by the
 * names of buttons, tabs and fields. `open` draws it at a given width and `choose` picks a
 * component from the menu. `Card` prints all its values as one text, so a single look tells
 * whether an edit has arrived.
 */
import { Text } from "react-native";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { findFlaws } from "../../testing/findFlaws";
import { drawScreen } from "../../testing/screen";
import { createPlugins } from "./createPlugins";
import { useNumber, useObject, useSelect, useText } from "./declarations";
import { useDoc } from "./docs/useDoc";
import { SandboxRoot } from "./SandboxRoot";
import type { SandboxEntry } from "./types";

const Card = () => {
  const values = [
    useText("Title", "Soup"),
    useNumber("Count", 5),
    useSelect("Size", "small", ["small", { label: "Large", value: "large" }]),
    // Two controls may have one label.
    useText("Title", "Salad"),
    JSON.stringify(useObject("Style", '{"margin":1}')),
  ];
  useDoc("# About cards");
  // A value that a control can set makes the drawing fail, so the way back from an error can be
  // tried.
  if (values[0] === "Burnt") throw new Error("Burnt");
  return <Text>{values.join()}</Text>;
};
const Other = () => {
  useDoc("# About cards");
  return <Text>The other one</Text>;
};

const Plain = () => <Text>Nothing to change</Text>;

/**
 * An entry gives a component either bare or with options for the plugins. `Plain` uses the second
 * form to go without the grid.
 */
const ENTRIES: readonly SandboxEntry[] = [
  { name: "Cards", components: { Card, Other } },
  { name: "Texts", components: { Plain: { component: Plain, plugins: { grid: { enabled: false } } } } },
];

/**
 * The exact name matters: "Card" would otherwise also find the group "Cards".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const tab = (name: string) => page.getByRole("tab", { name });
/**
 * Both fields called "Title" match, so tests pick one with `nth` or `first`.
 */
const field = (name: string) => page.getByRole("textbox", { name });

const open = async (width = 1280) => {
  await page.viewport(width, 800);
  return drawScreen(<SandboxRoot components={ENTRIES} plugins={createPlugins()} />);
};

const choose = async (group: string, name: string) => {
  // Presses the group only while the component's button is missing, so a group that is already
  // open is left alone.
  if (!button(name).query()) await button(group).click();
  await button(name).click();
};

test("an edit reaches the component at once, and stays until another one is chosen", async () => {
  const { place } = await open();
  await expect.element(page.getByText("No component selected")).toBeVisible();
  await choose("Cards", "Card");
  await expect.element(page.getByText('Soup,5,small,Salad,{"margin":1}')).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);

  // Counting starts at 0, so this is the second title: "Salad" becomes "Rice" and "Soup" stays.
  await field("Title").nth(1).fill("Rice");
  await button("Large").click();
  // The number field drops all but digits and points, which leaves 12.
  await field("Count").fill("12abc");
  await expect.element(page.getByText('Soup,12,large,Rice,{"margin":1}')).toBeVisible();

  await button("Panel below").click();
  // The component is now drawn twice with the same values. Only the first drawing reports its
  // controls, so there is still one field for the count.
  await button("Both").click();
  await expect.element(page.getByText('Soup,12,large,Rice,{"margin":1}').nth(1)).toBeVisible();
  expect(field("Count").elements()).toHaveLength(1);

  // Going to another component and back brings the declared values again. The view with both
  // drawings stays, hence `first` below.
  await choose("Cards", "Other");
  await choose("Cards", "Card");
  await expect.element(page.getByText('Soup,5,small,Salad,{"margin":1}').first()).toBeVisible();
});

// A minus sign is dropped, an empty text counts as 0, and a second point makes the number
// unreadable.
test.each([
  ["", "0"],
  ["-3", "3"],
  ["1.2.3", "NaN"],
])("the number %j is kept as %s", async (typed, kept) => {
  await open();
  await choose("Cards", "Card");
  await field("Count").fill(typed);
  await expect.element(field("Count")).toHaveValue(kept);
});

test("an object takes only what is JSON, and is set in order when it is left", async () => {
  await open();
  await choose("Cards", "Card");
  // A lone brace isn't JSON, so the edit is refused and the field shows its last value again.
  await field("Style").fill("{");
  await expect.element(field("Style")).toHaveValue('{"margin":1}');
  await field("Style").fill('{"margin“:2}');
  await expect.element(page.getByText('Soup,5,small,Salad,{"margin":2}')).toBeVisible();
  await userEvent.tab();
  await expect.element(field("Style")).toHaveValue('{\n  "margin": 2\n}');
  // This is valid JSON and is taken over, but it is no object, so the component gets an empty one.
  await field("Style").fill('"wide"');
  await expect.element(page.getByText("Soup,5,small,Salad,{}")).toBeVisible();
});

test("a component that can't be drawn with a value is drawn again with another one", async () => {
  await open();
  await choose("Cards", "Card");
  await field("Title").first().fill("Burnt");
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
  // The field can still be edited while the error is shown. The new value is tried only with the
  // button.
  await field("Title").first().fill("Fresh");
  await button("Try again").click();
  await expect.element(page.getByText('Fresh,5,small,Salad,{"margin":1}')).toBeVisible();
});

test("each component has its own document, layers and tools", async () => {
  const { place } = await open();
  // Asks the page anew each time, since the grid's drawing comes and goes.
  const grid = () => place.querySelector("svg");
  await choose("Cards", "Card");
  await tab("Docs").click();
  await expect.element(page.getByRole("heading", { name: "About cards" })).toBeVisible();
  await button("Grid off").click();
  await expect.poll(grid).not.toBeNull();

  // This component brings the same document as the last one.
  await choose("Cards", "Other");
  await tab("Docs").click();
  await expect.element(page.getByRole("heading", { name: "About cards" })).toBeVisible();

  // This component declares no document, so it has no tab for one, and its entry turns the grid
  // off.
  await choose("Texts", "Plain");
  await expect.element(page.getByText("Nothing to change")).toBeVisible();
  await expect.element(tab("Docs")).not.toBeInTheDocument();
  await expect.element(button("Grid of 20")).not.toBeInTheDocument();
  expect(grid()).toBeNull();

  // The grid comes back without a press, so the choice made earlier has outlasted the component
  // without one.
  await choose("Cards", "Card");
  await expect.poll(grid).not.toBeNull();
  // The button's name changes with each press, so each step finds its button only if the step
  // before led there. The last press brings back the first name.
  for (const size of ["Grid of 20", "Grid of 50", "Grid off", "Grid of 10"]) await button(size).click();
  await expect.element(button("Grid of 20")).toBeVisible();
});

test("a phone shows the menu over the component, until one is chosen", async () => {
  await open(600);
  await button("All components").click();
  // Capitals find "Plain" too, and a group without a match leaves the menu.
  await page.getByRole("searchbox").fill("PLAIN");
  await expect.element(button("Cards")).not.toBeInTheDocument();
  await choose("Texts", "Plain");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await expect.element(page.getByText("Texts\u00A0|\u00A0Plain")).toBeVisible();

  // At 600 the menu is behind a button and at 601 it is not, which pins the limit between the two
  // layouts. The chosen component stays through the change.
  await page.viewport(601, 800);
  await expect.element(button("All components")).not.toBeInTheDocument();
  await expect.element(page.getByText("Nothing to change")).toBeVisible();
});
