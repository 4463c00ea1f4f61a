import { dispatchAction } from "../../../core/store/bridge";
import { dbManager } from "../../../database";
import { setFeatureToggle, setFeatureToggles } from "../../../state/featureToggles";
import { readFeatureToggles } from "../../../state/readFeatureToggles";

// Toggles that are set on this device. Synchronisation neither sends nor replaces them.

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

/** Sets a toggle for this device alone, even if the server has none of that name. Screens follow at once. */
export const overrideToggle = async (uniqueId: string, isOn: boolean): Promise<void> => {
  const table = openTable();
  table.upsert({ uniqueId, localActivated: Number(isOn) });
  await table.save();
  await dispatchAction(setFeatureToggle(uniqueId, Number(isOn)));
};

/** Gives every toggle the server's value again, and removes those that the server doesn't have. */
export const revertOverrides = async (): Promise<void> => {
  const table = openTable();
  table.revertLocalChanges();
  await table.save();
  await dispatchAction(setFeatureToggles(await readFeatureToggles()));
};
