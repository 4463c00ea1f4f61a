import { onTestFinished } from "vitest";
import { type ProbeModel, VirtualProbe } from "../../server/probes/virtualProbe";
import { probeManagerModules } from "../bluetooth/modules";
import { startProbeManager, stopProbeManager } from "../bluetooth/state/probeActions";
import { probeNames } from "../platform/bluetoothLowEnergy/kinds";
import { personAuthReducer } from "../state/auth/personAuth";
import { featureTogglesReducer } from "../state/featureToggles";
import { deviceSettingsReducer } from "../state/settings/deviceSettings";
import { layNear } from "./nearby.node";
import { openStore, type TestStore } from "./store";

/** Puts a virtual thermometer near the device until the test ends. */
export function bringProbe(changes: Partial<ProbeModel> = {}) {
  const probe = new VirtualProbe({
    deviceUuid: "probe",
    name: `${probeNames.CA} 0417`,
    serial: "0417",
    measures: "temperature",
    ...changes,
  });
  const takeAway = layNear(probe);
  onTestFinished(takeAway);
  return Object.assign(probe, { takeAway });
}

/** Opens a store with the modules that screens with a probe load, until the test ends. */
export function openProbeStore(): TestStore & {
  readonly leavePage: () => void;
  readonly comeBack: () => void;
} {
  const store = openStore({
    personAuth: personAuthReducer,
    featureToggles: featureTogglesReducer,
    deviceSettings: deviceSettingsReducer,
  });
  let unload = store.addModules(probeManagerModules);
  onTestFinished(() => unload());
  return Object.assign(store, {
    /** The modules go first, as with a screen. */
    leavePage() {
      unload();
      store.dispatch(stopProbeManager());
    },
    comeBack() {
      unload = store.addModules(probeManagerModules);
      store.dispatch(startProbeManager());
    },
  });
}
