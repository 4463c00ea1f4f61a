import { attempt } from "../../core/async/attempt";
import { logGeneral, onError } from "../../core/logging";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { isRecord, type JsonRecord } from "../../core/records/json";
import { dispatchAction, getState } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { GeoLocationType } from "../../database/entities/company";
import {
  selectDeviceAuthState,
  selectIsPersonalOrEmployeeDevice,
  updateItem,
} from "../../state/auth/deviceAuth";
import { hydrateLanguageSettings, selectLanguageSettings, updateCompanyLanguages } from "../../state/i18n";
import {
  defaultListsSettings,
  type DeviceListsSettings,
  type Geofence,
  hydrateDeviceSettings,
  hydratePreferences,
  updateListsSettings,
  updateSetting,
} from "../../state/settings/deviceSettings";
import { parsePreferencesJson, setIn } from "../../state/settings/preferences";
import { selectIsPositionNeeded } from "../../state/settings/selectors";
import { readSaved } from "./savingOrder";

const FLAGS = [
  "tasksDisplayAlert",
  "tasksDisplaySpokenTextEnabled",
  "tasksDueAlert",
  "tasksDueSpokenTextEnabled",
  "shouldShowWorkflowsWithinList",
] as const;
const VALUES = [
  "tasksDisplaySoundIndex",
  "tasksDisplaySpokenText",
  "tasksDisplayTextChangedBy",
  "tasksDisplayTextChangedDate",
  "tasksDueAlertWindow",
  "tasksDueSoundIndex",
  "tasksDueSpokenText",
  "tasksDueTextChangedBy",
  "tasksDueTextChangedDate",
  "tasksDueRepeatConfig",
] as const;
const COMPANY_RULES = [
  "deviceAccessInformationLibrary",
  "daysBeforeTimeOff",
  "showPersonContactInfo",
  "temperatureUnit",
] as const;

/** One statement for all settings, since the first screen waits for it. */
const settingsQuery = `SELECT ${[...FLAGS, ...VALUES].join(", ")}, preferences, parallelTranslationsEnabled, name,
    earlyListsTime, locationName,
    company.deviceAccessLists, company.primaryLanguageId, ${COMPANY_RULES.map((name) => `company.${name}`).join(", ")}
  FROM Device LEFT JOIN (SELECT * FROM CompanyGlobalSettings LIMIT 1) AS company
    LEFT JOIN (SELECT earlyListsTime, name AS locationName FROM Location LIMIT 1)
  WHERE Device.id = ?`;

const FIRST_RECORDING = { minChange: 1, minChangeEnabled: false };

/**
 * The first version of the app saved all defaults as soon as one preference changed. One of them lets a thermometer
 * record the same temperature for several foods in a row, which nobody had chosen: that version had no thermometers,
 * and no time clock, by which we recognize it.
 */
const withoutFirstDefaults = (preferences: object): object => {
  const { advanced, probe } = preferences as JsonRecord;
  const isFirst =
    isRecord(advanced) &&
    !("timeclockOn" in advanced) &&
    isRecord(probe) &&
    isDeepEqual(probe.recording, FIRST_RECORDING);
  return isFirst ? setIn(preferences, ["probe", "recording"], null) : preferences;
};

/** Preferences that cannot be read must not keep people from working: the device gets the defaults. */
const readPreferences = (text: string | null): object => {
  try {
    return withoutFirstDefaults(parsePreferencesJson(text) ?? {});
  } catch (error) {
    onError("PREFERENCES_NOT_READ", error);
    return {};
  }
};

/**
 * Loads the device's settings and the company's rules for it into the store. Settings that were never made keep their
 * defaults.
 */
export async function hydrateSettings(): Promise<void> {
  const { deviceId } = await getState(selectDeviceAuthState);
  const [row] = await readSaved(() => dbManager.runReadQuery(settingsQuery, [deviceId ?? null]));
  if (!row) {
    logGeneral("HYDRATE_SETTINGS_FOUND_NO_DEVICE");
    return;
  }
  const lists = {
    ...Object.fromEntries(VALUES.map((name) => [name, row[name] ?? defaultListsSettings[name]])),
    ...Object.fromEntries(FLAGS.map((name) => [name, row[name] === 1])),
    displayBeforeTimestamp: row.earlyListsTime,
    shouldShowTasksListsEarly: row.earlyListsTime != null,
    deviceAccessLists: row.deviceAccessLists,
  } as Partial<DeviceListsSettings>;
  // Device and location can be renamed, here or at the server.
  await dispatchAction(updateItem("deviceName", row.name as string | null));
  if (row.locationName) await dispatchAction(updateItem("locationName", row.locationName as string));
  await dispatchAction(updateListsSettings(lists));
  await dispatchAction(hydratePreferences(readPreferences(row.preferences as string | null)));
  const rules = Object.fromEntries(COMPANY_RULES.map((name) => [name, row[name]]));
  const parallelTranslationsEnabled = row.parallelTranslationsEnabled === 1;
  await dispatchAction(hydrateDeviceSettings({ ...rules, parallelTranslationsEnabled }));
  await dispatchAction(hydrateLanguageSettings({ company: row.primaryLanguageId as string | null }));
  // The first screen may be one that somebody's own device only opens near the location.
  const state = await getState();
  if (selectIsPersonalOrEmployeeDevice(state) && selectIsPositionNeeded(state))
    await attempt("GEOFENCES_NOT_READ", hydrateGeoLocations);
}

/** Loads the languages that the location's lists are translated to, the company's own first. */
export async function hydrateCompanyLanguages(): Promise<void> {
  const rows = await dbManager.runReadQuery(
    "SELECT DISTINCT languageId FROM LocalizationText WHERE active = 1 ORDER BY languageId",
  );
  const { company } = await getState(selectLanguageSettings);
  const codes = [company, ...rows.map(({ languageId }) => languageId as string | null)];
  await dispatchAction(updateCompanyLanguages([...new Set(codes.filter((code) => code !== null))]));
}

const getGeoLocations = async (): Promise<readonly Geofence[]> =>
  (await dbManager.connections.read.getRepository("GeoLocation").find({
    select: ["longitude", "latitude", "radius"],
    where: { type: GeoLocationType.GEOFENCE, active: 1 },
  })) as unknown as readonly Geofence[];

export const hydrateGeoLocations = async (): Promise<void> =>
  dispatchAction(updateSetting("geoLocations", await getGeoLocations()));
