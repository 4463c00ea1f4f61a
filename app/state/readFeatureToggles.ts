import { dbManager } from "../database";
import type { FeatureToggles } from "./featureToggles";

/** What the open database has of them. What a developer set on this device wins over the server's value. */
export const readFeatureToggles = async (): Promise<FeatureToggles> => {
  const rows = await dbManager.runReadQuery(
    "SELECT uniqueId, coalesce(localActivated, activated) AS value FROM FeatureToggle",
  );
  return Object.fromEntries(rows.map(({ uniqueId, value }) => [String(uniqueId), Number(value)]));
};
