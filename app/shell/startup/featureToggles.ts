import { type FeatureToggles, isFeatureEnabled, setFeatureToggles } from "../../core/featureToggles";
import { dispatchAction } from "../../core/store/bridge";
import { dbManager } from "../../database";

export const featureTogglesQuery = "SELECT * FROM FeatureToggle;";

interface Row {
  readonly uniqueId: string;
  readonly activated: number;
  /** Set on this device by a developer; wins while it is there. */
  readonly localActivated: number | null;
}

export const hydrateFeatureToggles = async (): Promise<void> => {
  const rows = (await dbManager.runReadQuery(featureTogglesQuery)) as unknown as readonly Row[];
  const featureToggles: FeatureToggles = Object.fromEntries(
    rows.map(({ uniqueId, activated, localActivated }) => [uniqueId, localActivated ?? activated]),
  );
  await dispatchAction(setFeatureToggles(featureToggles));
  const isOn = (toggle: string) => isFeatureEnabled(toggle, `${toggle}_OVERRIDE`)({ featureToggles });
  dbManager.enableNonBlockingQuery(isOn("MOBILE_USE_DEFAULT_QUERY_EXECUTION"));
  dbManager.enableQuickConnection(isOn("MOBILE_USE_DEFAULT_DB_CONNECTION"));
};
