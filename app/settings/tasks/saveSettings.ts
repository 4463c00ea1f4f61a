import { call, put, type SagaGenerator, select, takeEvery } from "typed-redux-saga";
import { onError } from "../../core/logging";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { dbManager, type SqlValue } from "../../database";
import { emitNewDirtyRecord } from "../../database/localChanges";
import { selectDeviceAuthState } from "../../state/auth/deviceAuth";
import {
  updateClockPictureSettings,
  updateListsEarlySaga,
  updateListsSettingSaga,
  updateListsSettingsSaga,
  updatePreference,
  updatePreferenceIn,
  updatePreferences,
} from "../../state/settings/deviceSettings";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { saveInOrder } from "./savingOrder";

// Settings change in the store at once. These tasks save them to the database, from where they are sent to the server.

type Columns = Readonly<Record<string, unknown>>;

const toStored = (value: unknown): SqlValue =>
  typeof value === "boolean" ? Number(value) : (value as SqlValue);

type Table = "Device" | "Location";

/** Writes only differences: an unsent row keeps out the server's, and counts as a change that somebody has made. */
const write = async (table: Table, id: string | null, columns: Columns): Promise<void> => {
  // The cast avoids a union of both tables' types; the columns are named like the settings.
  const rows = dbManager.connections.write.getRepository(table as "Device");
  const stored = id === null ? null : await rows.findOne({ where: { id } });
  const changes = Object.entries(columns)
    .map(([key, value]) => [key, toStored(value)] as const)
    .filter(([key, value]) => stored?.[key as keyof typeof stored] !== value);
  if (!stored || changes.length === 0) return;
  rows.update({ id: stored.id, ...Object.fromEntries(changes) });
  await rows.save();
  emitNewDirtyRecord();
};

function* save(table: Table, columns: Columns): SagaGenerator<void> {
  const { deviceId, locationId } = yield* select(selectDeviceAuthState);
  try {
    const id = table === "Device" ? deviceId : locationId;
    yield* call(saveInOrder, () => write(table, id, columns));
  } catch (error) {
    onError("SETTINGS_NOT_SAVED", error, { columns: Object.keys(columns) });
    const content = t("Your settings could not be saved. They hold until the application is closed.");
    yield* put(addToast({ toastId: "SETTINGS_NOT_SAVED", content }));
  }
}

function* saveListsSetting({ payload }: ReturnType<typeof updateListsSettingSaga>): SagaGenerator<void> {
  yield* save("Device", { [payload.key]: payload.value });
}

function* saveListsSettings({ payload }: ReturnType<typeof updateListsSettingsSaga>): SagaGenerator<void> {
  yield* save("Device", payload);
}

/** Saves all preferences, since they are one JSON column. */
function* savePreferenceSettings(): SagaGenerator<void> {
  yield* save("Device", { preferences: JSON.stringify(yield* select(selectDevicePreferences)) });
}

function* saveEarlyListsTimeToLocation({
  payload: { shouldShowTasksListsEarly, displayBeforeTimestamp },
}: ReturnType<typeof updateListsEarlySaga>): SagaGenerator<void> {
  yield* save("Location", { earlyListsTime: shouldShowTasksListsEarly ? displayBeforeTimestamp : null });
}

export function* settingsRoot(): SagaGenerator<void> {
  yield* takeEvery(updateListsSettingSaga, saveListsSetting);
  yield* takeEvery(updateListsSettingsSaga, saveListsSettings);
  yield* takeEvery(updateListsEarlySaga, saveEarlyListsTimeToLocation);
  yield* takeEvery(
    [updatePreference, updatePreferenceIn, updatePreferences, updateClockPictureSettings],
    savePreferenceSettings,
  );
}
