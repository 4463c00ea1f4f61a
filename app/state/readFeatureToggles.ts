import { dbManager } from "../database";
import type { FeatureToggles } from "./featureToggles";

/** Reads the toggles from the open database. A developer's value on this device wins over the server's. */
export const readFeatureToggles = async (): Promise<FeatureToggles> => {
  const rows = await dbManager.runReadQuery(
    "SELECT uniqueId, coalesce(localActivated, activated) AS value FROM FeatureToggle",
  );
  return Object.fromEntries(rows.map(({ uniqueId, value }) => [String(uniqueId), Number(value)]));
};
