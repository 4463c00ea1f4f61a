import { dispatchAction } from "../../../core/store/bridge";
import { dbManager } from "../../../database";
import { setFeatureToggle, setFeatureToggles } from "../../../state/featureToggles";
import { readFeatureToggles } from "../../../state/readFeatureToggles";

// The server's toggles come with synchronisation, which leaves alone what was set here and never sends it.

const openTable = () => dbManager.connections.write.getRepository("FeatureToggle");

/** The names of the toggles that were set on this device. */
export const readOverrides = async (): Promise<readonly string[]> => {
  const rows = await openTable().find({
    select: ["uniqueId"],
    where: { localActivated: { not: null } },
    order: { uniqueId: "ASC" },
  });
  return rows.map(({ uniqueId }) => uniqueId);
};

/** For this device alone, also where the server has no such toggle. Screens follow at once. */
export const overrideToggle = async (uniqueId: string, isOn: boolean): Promise<void> => {
  const table = openTable();
  table.upsert({ uniqueId, localActivated: Number(isOn) });
  await table.save();
  await dispatchAction(setFeatureToggle(uniqueId, Number(isOn)));
};

/** Every toggle has the server's value again, and those that the server doesn't know are gone. */
export const revertOverrides = async (): Promise<void> => {
  const table = openTable();
  table.revertLocalChanges();
  await table.save();
  await dispatchAction(setFeatureToggles(await readFeatureToggles()));
};
