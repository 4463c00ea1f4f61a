import { dispatchAction } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { type Settings, setSettings } from "../../state/settings/companySettings";

export const settingsQuery = "SELECT * FROM CompanyGlobalSettings";

/** Brings the company's time zone and punch rules into the store. */
export const settings = async (): Promise<void> => {
  const [row] = await dbManager.runReadQuery(settingsQuery);
  if (row) await dispatchAction(setSettings(row as Partial<Settings>));
};
