/*
 * Checks the list of areas as a whole, for clashes between areas and for what a device is offered,
 * using the real root reducers.
 */
import { expect, test } from "vitest";
import { createDynamicStore } from "../core/store/dynamicStore";
import { DeviceAccessLists } from "../database/entities/company";
import { DeviceMode, deviceAuthResponse } from "../state/auth/deviceAuth";
import { updateListsSetting } from "../state/settings/deviceSettings";
import { areas, screenAreas, selectOfferedAreas } from "./areas";
import { rootReducers } from "./store/rootReducers";

// A Set drops duplicates, so a smaller size means that two areas share a name or path. A slice
// that another area had replaced in rootReducers would no longer match its own reducer.
test("no area takes another's name, path or slice of the store", () => {
  expect(new Set(areas.map(({ name }) => name)).size).toBe(areas.length);
  expect(new Set(screenAreas.map(({ path }) => path)).size).toBe(screenAreas.length);
  for (const { slices = {} } of areas) expect(rootReducers).toMatchObject(slices);
});

test("a device is offered the areas that its company opens to it", () => {
  const store = createDynamicStore({ reducers: rootReducers, middleware: [], onUncaughtError: () => {} });
  const offered = () => selectOfferedAreas(store.getState()).map(({ name }) => name);
  // NoAccess alone does not take the lists away here. They disappear only once the device is also
  // a personal one.
  store.dispatch(updateListsSetting("deviceAccessLists", DeviceAccessLists.NoAccess));
  expect(offered()).toContain("lists");
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  expect(offered()).not.toContain("lists");
});
