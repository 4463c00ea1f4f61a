/*
 * Checks the order of a person's locations and the badge colour that follows from a location's
 * position in the list.
 */
import { expect, test } from "vitest";
import { getLocationBadge, listSchedulingLocations } from "./locationBadges";

const locations = (...ids: readonly string[]) => ids.map((id) => ({ id, name: `In ${id}` }));
const here = { id: "here", name: "Here" };

test("the device's own location comes last unless the server has named it", () => {
  const idsOf = (named: readonly string[], current: typeof here | null) =>
    listSchedulingLocations(locations(...named), current).map(({ id }) => id);
  // By id alone "here" would stand between "a" and "z". It is appended after the sort instead.
  expect(idsOf(["z", "a"], here)).toEqual(["a", "z", "here"]);
  expect(idsOf(["z", "here"], here)).toEqual(["here", "z"]);
  expect(idsOf([], here)).toEqual(["here"]);
  expect(idsOf(["a"], null)).toEqual(["a"]);
});

test("each location has a colour of its own, until they begin anew", () => {
  const all = locations(...Array.from({ length: 27 }, (_, index) => String(index)));
  expect(getLocationBadge(all, "2")).toEqual({ color: "purple", type: "primary", label: "In 2" });
  // There are 26 styles, so position 26 wraps round to 0, which is pink.
  expect(getLocationBadge(all, "26")).toEqual({ color: "pink", type: "primary", label: "In 26" });
  // An unknown id has position -1, where no style exists, so there is no badge.
  expect(getLocationBadge(all, "unknown")).toBeUndefined();
});
