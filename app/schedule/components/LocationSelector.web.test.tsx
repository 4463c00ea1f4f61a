/*
 * Checks in a browser how the selector sums up a choice and that it refuses an empty one. A small
 * form holds the selection in state, as a parent would, so that a saved choice comes back as
 * badges.
 */
import { useState } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { drawScreen } from "../../testing/screen";
import { LocationSelector } from "./LocationSelector";

/**
 * The id equals the name, which keeps the expected badges easy to read.
 */
const places = ["Harbor", "Mill", "Pier", "Station", "Wharf"].map((name) => ({ id: name, name }));

const Form = ({ chosen }: { readonly chosen: number }) => {
  // Chooses the first places of the list, so 3 stands for Harbor, Mill and Pier.
  const [selected, setSelected] = useState<readonly string[]>(places.slice(0, chosen).map(({ id }) => id));
  return <LocationSelector userSchedulingLocations={places} selected={selected} onChange={setSelected} />;
};

const selector = page.getByRole("button").first();
/** The texts as people read them. The last one is the arrow. */
const getBadges = () => (selector.element() as HTMLElement).innerText.split("\n").slice(0, -1);

test.each([
  [5, ["ALL LOCATIONS SELECTED"]],
  [4, ["HARBOR", "MILL", "+ 2 OTHER LOCATIONS"]],
  [3, ["HARBOR", "MILL", "+ 1 OTHER LOCATION"]],
  [2, ["HARBOR", "MILL"]],
])("says which locations are chosen: %d", async (chosen, labels) => {
  drawScreen(<Form chosen={chosen} />);
  await expect.poll(getBadges).toEqual(labels);
});

test("at least one location has to be chosen", async () => {
  drawScreen(<Form chosen={1} />);
  await selector.click();
  const drawer = page.getByRole("dialog");
  // Harbor is the one place chosen at the start, so this click unticks it and Save meets an empty
  // selection.
  await drawer.getByText("Harbor").click();
  await drawer.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByText("You must pick at least 1 location.")).toBeVisible();
  await drawer.getByText("Pier").click();
  await drawer.getByRole("button", { name: "Save" }).click();
  await expect.poll(getBadges).toEqual(["PIER"]);
});
