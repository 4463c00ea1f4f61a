import { call, fork, takeEvery } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import { followTablesInTask } from "../../database";
import {
  hydrateCompanyLanguages,
  hydrateGeoLocations,
  hydrateSettings,
} from "../../settings/tasks/hydrateSettings";
import { loadSettings } from "../../state/settings/companySettings";
import { hydrateFeatureToggles } from "./featureToggles";
import { settings } from "./settings";

/** The functions that read the location's rows into the store, each with its tables. */
const READERS: readonly (readonly [read: () => Promise<void>, tables: readonly string[]])[] = [
  [settings, ["CompanyGlobalSettings", "Location"]],
  [hydrateSettings, ["CompanyGlobalSettings", "Device", "Location"]],
  [hydrateFeatureToggles, ["FeatureToggle"]],
  [hydrateGeoLocations, ["GeoLocation"]],
  [hydrateCompanyLanguages, ["LocalizationText"]],
];

/**
 * Updates the store after these tables have changed, and the company's settings also when a screen asks for it.
 */
export function* serverChanges() {
  for (const [read, tables] of READERS) yield* fork(followTablesInTask, tables, () => call(read));
  yield* takeEvery(loadSettings, function* () {
    yield* call(attempt, "SETTINGS_NOT_READ", settings);
  });
}
