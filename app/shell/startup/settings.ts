import { dispatchAction } from "../../core/store/bridge";
import { chooseZone } from "../../core/time/deviceZone";
import { dbManager } from "../../database";
import { type Settings, setSettings } from "../../state/settings/companySettings";

export const settingsQuery = `SELECT *, (SELECT timezone FROM Location) AS locationTimezone
  FROM CompanyGlobalSettings`;

/**
 * Brings the time zone and the company's punch rules into the store. Where location and company name two zones, this
 * device's clock decides.
 */
export const settings = async (): Promise<void> => {
  const [row] = await dbManager.runReadQuery(settingsQuery);
  if (!row) return;
  const zones = [row.locationTimezone, row.timezone].flatMap((zone) => (zone ? [String(zone)] : []));
  await dispatchAction(setSettings({ ...row, timezone: chooseZone(zones) } as Partial<Settings>));
};
