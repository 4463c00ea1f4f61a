import { expect, test, vi } from "vitest";
import { syncedTables } from "../../../../server/data/tables";
import { getState } from "../../../core/store/bridge";
import { hydrateFeatureToggles } from "../../../shell/startup/featureToggles";
import { serverChanges } from "../../../shell/startup/serverChanges";
import { selectFeatureToggles } from "../../../state/featureToggles";
import { syncDown } from "../../../sync/tasks/syncDownTask";
import { connectTablets } from "../../../testing/tablets.node";
import { overrideToggle, readOverrides, revertOverrides } from "./toggleOverrides";

const TOGGLE = "WORK_ORDERS";
const OWN = "ONLY_HERE";

/** Loads the toggles as at the application's start. */
const hydrate = async () => {
  await hydrateFeatureToggles({ skipLiveSync: true });
  return getState(selectFeatureToggles);
};

test("a toggle set on one tablet outlasts syncs and restarts, until one press gives back the server's value", async () => {
  const takeUp = await connectTablets("kitchen", "bar");
  const setThere = (activated: number) => {
    const database = takeUp.server.database();
    const table = syncedTables.get("FeatureToggle");
    const row = table && database.find(table, { uniqueId: TOGGLE });
    if (!row) throw new Error("The server has no such toggle");
    database.update(table, row, { activated }, database.clock.change());
  };

  await takeUp("kitchen", async (device) => {
    expect(await hydrate()).toMatchObject({ [TOGGLE]: 1 });
    device.start(serverChanges);
    await overrideToggle(TOGGLE, false);
    await overrideToggle(TOGGLE, true);
    await overrideToggle(OWN, true);
    expect(device.state.featureToggles).toMatchObject({ [TOGGLE]: 1, [OWN]: 1 });

    const known = device.state.featureToggles;
    setThere(0);
    await device.run(syncDown);
    await vi.waitFor(() => expect(device.state.featureToggles).not.toBe(known));
    expect(device.state.featureToggles).toEqual(known);
  });
  await takeUp("bar", async () => {
    const toggles = await hydrate();
    expect([toggles[TOGGLE], toggles[OWN]]).toEqual([0, undefined]);
  });
  await takeUp("kitchen", async () => {
    expect(await hydrate()).toMatchObject({ [TOGGLE]: 1, [OWN]: 1 });
    expect(await readOverrides()).toEqual([OWN, TOGGLE]);
    await revertOverrides();
    const toggles = await getState(selectFeatureToggles);
    expect([toggles[TOGGLE], toggles[OWN], await readOverrides()]).toEqual([0, undefined, []]);
    expect(await hydrate()).toEqual(toggles);
  });
});
