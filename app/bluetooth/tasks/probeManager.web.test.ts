/*
 * Runs the probe tasks on a real store against a virtual thermometer of the test server: found,
 * chosen, measured, lost, and chosen again. The dispatched actions only start work that goes on by
 * itself, so the test polls the state for each result. Choosing by hand is switched on first, and
 * an explicit choice then makes each connection.
 */
import { expect, test, vi } from "vitest";
import { commands } from "vitest/browser";
import { rootReducers } from "../../shell/store/rootReducers";
import { openStore } from "../../testing/store";
import { probeManagerModules } from "../modules";
import { getDeviceConfigForName } from "../probes/models";
import { selectDevices } from "../state/ble";
import { chooseProbe, startProbeManager, updateProbeManualSelect } from "../state/probeActions";
import { currentTempSelector, selectCurrentProbe } from "../state/probeSelectors";

// The virtual probes belong to the server of these tests.
vi.hoisted(() => Object.assign(globalThis, { __SERVER_URL__: location.origin }));

const deviceUuid = "virtual-spare";
const probe = { deviceUuid, device: getDeviceConfigForName("CA-Probe") };

test("a page measures with a thermometer of its server, also after it was out of reach", async () => {
  const store = openStore(rootReducers);
  store.addModules(probeManagerModules);
  store.dispatch(startProbeManager());
  store.dispatch(updateProbeManualSelect(true));
  const isFound = () => expect.poll(() => selectDevices(store.state)[deviceUuid]?.name);
  const temperature = () => expect.poll(() => currentTempSelector(store.state));
  await isFound().toBe("CA-Probe 0522");
  store.dispatch(chooseProbe(probe));
  await temperature().toBe("21.0°C");

  await commands.setProbe(deviceUuid, { isOutOfReach: true });
  // Both connections end with the same 21.0°C, so the old value has to be gone first. Without this
  // wait the last poll for the temperature could pass on the reading from before the loss.
  await temperature().toBeNull();
  await commands.setProbe(deviceUuid, { isOutOfReach: false });
  store.dispatch(chooseProbe(probe));
  await temperature().toBe("21.0°C");
  // The first value can come before the set-up has ended.
  await expect.poll(() => selectCurrentProbe(store.state).device?.info.SERIAL).toBe("30353232");
  expect(store.errors).toEqual([]);
});
