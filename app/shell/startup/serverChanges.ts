import { call, takeEvery } from "typed-redux-saga";
import { attempt } from "../../core/async/attempt";
import {
  hydrateCompanyLanguages,
  hydrateGeoLocations,
  hydrateSettings,
} from "../../settings/tasks/hydrateSettings";
import { loadSettings } from "../../state/settings/companySettings";
import { syncDownDone } from "../../state/syncInfo";
import { hydrateFeatureToggles } from "./featureToggles";
import { settings } from "./settings";

/** What the store holds of the location's tables, and how it is read again. */
const READERS: Readonly<Record<string, readonly (() => Promise<void>)[]>> = {
  CompanyGlobalSettings: [settings, hydrateSettings],
  Device: [hydrateSettings],
  FeatureToggle: [hydrateFeatureToggles],
  GeoLocation: [hydrateGeoLocations],
  LocalizationText: [hydrateCompanyLanguages],
  Location: [hydrateSettings],
};

function* readAgain({ payload: { lastSyncedDownTables = [] } }: ReturnType<typeof syncDownDone>) {
  const readers = new Set(lastSyncedDownTables.flatMap((table) => READERS[table] ?? []));
  for (const read of readers) yield* call(attempt, "SERVER_CHANGES_NOT_READ", read);
}

/**
 * Updates the store after a sync has changed these tables, and the company's settings also when a screen asks for it.
 */
export function* serverChanges() {
  yield* takeEvery(syncDownDone, readAgain);
  yield* takeEvery(loadSettings, function* () {
    yield* call(attempt, "SETTINGS_NOT_READ", settings);
  });
}
