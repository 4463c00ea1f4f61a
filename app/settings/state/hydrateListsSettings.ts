import { selectDeviceAuthState } from "../../auth/state/deviceAuth";
import { dispatchAction, getState } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { type DeviceListsSettings, updateListsSettings, updateSetting } from "./deviceSettings";

const FLAGS = [
  "shouldShowWorkflowsWithinList",
  "tasksDisplayAlert",
  "tasksDisplaySpokenTextEnabled",
  "tasksDueAlert",
  "tasksDueSpokenTextEnabled",
] as const;
const VALUES = [
  "tasksDisplaySoundIndex",
  "tasksDisplaySpokenText",
  "tasksDueAlertWindow",
  "tasksDueSoundIndex",
  "tasksDueSpokenText",
  "tasksDueRepeatConfig",
] as const;

/** Reads how this device shows lists and tells of them. What was never set stays as it is by default. */
export async function hydrateListsSettings(): Promise<void> {
  const { deviceId } = await getState(selectDeviceAuthState);
  const [row] = await dbManager.runReadQuery(
    `SELECT ${[...FLAGS, ...VALUES].join(", ")}, parallelTranslationsEnabled,
      (SELECT earlyListsTime FROM Location LIMIT 1) AS earlyListsTime,
      (SELECT deviceAccessLists FROM CompanyGlobalSettings LIMIT 1) AS deviceAccessLists
      FROM Device WHERE id = ?`,
    [deviceId ?? null],
  );
  if (!row) return;
  const set = VALUES.flatMap((name) => (row[name] == null ? [] : [[name, row[name]]]));
  const flags = FLAGS.map((name) => [name, row[name] === 1]);
  const settings = {
    ...Object.fromEntries([...set, ...flags]),
    deviceAccessLists: row.deviceAccessLists,
    displayBeforeTimestamp: row.earlyListsTime,
    shouldShowTasksListsEarly: row.earlyListsTime != null,
  } as Partial<DeviceListsSettings>;
  await dispatchAction(updateListsSettings(settings));
  await dispatchAction(updateSetting("parallelTranslationsEnabled", row.parallelTranslationsEnabled === 1));
}
