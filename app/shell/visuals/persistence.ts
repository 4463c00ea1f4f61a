import { call, type SagaGenerator, select, takeLatest } from "typed-redux-saga";
import { logGeneral } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { keyValue } from "../../platform/keyValue";
import { updateExternalDisplayScaleFactor, selectExternalDisplay } from "../../state/visuals";

function* persist(): SagaGenerator<void> {
  const json = JSON.stringify(yield* select(selectExternalDisplay));
  try {
    yield* call(() => keyValue.set(STORAGE_KEY.EXTERNAL_DISPLAY_CONFIG, json));
  } catch (error) {
    logGeneral.error("PERSIST_EXTERNAL_DISPLAY_CONFIG_ERROR", error, { json });
  }
}

/** Stores the size of things on an attached screen. */
export function* externalDisplayPersistence(): SagaGenerator<void> {
  yield* takeLatest(updateExternalDisplayScaleFactor, persist);
}
