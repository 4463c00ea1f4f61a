import { call, takeEvery } from "typed-redux-saga";
import { onError } from "../../core/logging";
import { syncDownDone } from "../../sync/state/actions";
import { hydrateFeatureToggles } from "./featureToggles";
import { settings } from "./settings";

/** What the store holds of the location's tables, and how it is read again. */
const READERS: Readonly<Record<string, () => Promise<void>>> = {
  FeatureToggle: hydrateFeatureToggles,
  CompanyGlobalSettings: settings,
};

function* readAgain({ payload: { lastSyncedDownTables = [] } }: ReturnType<typeof syncDownDone>) {
  for (const table of lastSyncedDownTables) {
    const read = READERS[table];
    if (!read) continue;
    try {
      yield* call(read);
    } catch (error) {
      onError("SERVER_CHANGES_NOT_READ", error, { table });
    }
  }
}

/** Brings into the store what the server has changed of it. */
export function* serverChanges() {
  yield* takeEvery(syncDownDone, readAgain);
}
