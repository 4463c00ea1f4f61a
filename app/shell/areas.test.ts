import { expect, test } from "vitest";
import { areas, screenAreas } from "./areas";
import { rootReducers } from "./store/rootReducers";

test("no area takes another's name, path or slice of the store", () => {
  expect(new Set(areas.map(({ name }) => name)).size).toBe(areas.length);
  expect(new Set(screenAreas.map(({ path }) => path)).size).toBe(screenAreas.length);
  for (const { slices = {} } of areas) expect(rootReducers).toMatchObject(slices);
});
