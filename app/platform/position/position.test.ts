import { expect, it, vi } from "vitest";
import { testAppState } from "../appState/index.node";
import { position } from "./index.native";

/** A phone whose owner refuses what it asks, until the system's settings allow it. */
const phone = vi.hoisted(() => ({ granted: false, watches: new Set<(place: object) => void>() }));

vi.mock("expo-location", () => ({
  Accuracy: {},
  getForegroundPermissionsAsync: async () => ({ granted: phone.granted }),
  requestForegroundPermissionsAsync: async () => ({ granted: phone.granted }),
  enableNetworkProviderAsync: async () => {},
  async watchPositionAsync(_options: object, report: (place: object) => void) {
    if (!phone.granted) throw new Error("Not authorized to use location services");
    phone.watches.add(report);
    return { remove: () => phone.watches.delete(report) };
  },
}));

/** Until the phone has answered everything. */
const answered = () => new Promise((resolve) => setImmediate(resolve));

it("finds whoever refuses first and allows it later in the system's settings", async () => {
  const found = vi.fn();
  const stop = position.watch(found);
  await answered();
  phone.granted = true;
  testAppState.set("active");
  await answered();
  const place = { latitude: 52.52, longitude: 13.405, accuracy: 10 };
  for (const report of phone.watches) report({ coords: place });
  expect(found).toHaveBeenCalledExactlyOnceWith(place);
  testAppState.set("active");
  stop();
  await answered();
  expect(phone.watches.size).toBe(0);
});
