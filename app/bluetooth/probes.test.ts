/*
 * Runs the probe tasks against a simulated probe, from the search to a stable reading in the
 * store. Each test gets a new store, with the probe modules added on top of the basic reducers,
 * and time passes through `time.advance`.
 */
import { beforeEach, expect, test } from "vitest";
import { personAuthReducer } from "../state/auth/personAuth";
import { featureTogglesReducer } from "../state/featureToggles";
import { deviceSettingsReducer } from "../state/settings/deviceSettings";
import { driveClock } from "../testing/clock";
import { bringProbe } from "../testing/probe.node";
import { openStore, type TestStore } from "../testing/store";
import { probeManagerModules } from "./modules";
import { startProbeManager } from "./state/probeActions";
import { selectProbeIsStable } from "./state/probeRules";
import { currentTempSelector, isCurrentProbeConnected, selectCurrentProbe } from "./state/probeSelectors";

const time = driveClock();

let store: TestStore;
beforeEach(() => {
  store = openStore({
    personAuth: personAuthReducer,
    featureToggles: featureTogglesReducer,
    deviceSettings: deviceSettingsReducer,
  });
  store.addModules(probeManagerModules);
});

test("a probe is found, set up, and settles", async () => {
  const probe = bringProbe();
  store.dispatch(startProbeManager());
  await time.advance(2000);
  // Checked first, so that an error in a task shows up as itself and not merely as a probe that is
  // not connected.
  expect(store.errors).toEqual([]);
  expect(isCurrentProbeConnected(store.state)).toBe(true);
  probe.set({ surroundings: 75 });
  await time.advance(15_000);
  expect([currentTempSelector(store.state), selectProbeIsStable(store.state)]).toEqual(["75.0°C", true]);
  expect(selectCurrentProbe(store.state).device?.info.SERIAL).toBe("30343137");
  // 75 × 9 / 5 + 32 = 167, so the display of the probe agrees with the 75.0°C in the store.
  expect(probe.display).toBe("167.0 °F");
});
