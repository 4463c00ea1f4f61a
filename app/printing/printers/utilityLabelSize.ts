/*
 * Keeps the utility label size in the store and in key-value storage alike. At the start the
 * stored size is read into the store; after that, updates are written back.
 */
import { call, put, type SagaGenerator, takeLatest } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { logLabels } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { hydrateUtilityLabelSize, updateUtilityLabelSize } from "../../peripherals/state/printers";
import { keyValue } from "../../platform/keyValue";

const KEY = STORAGE_KEY.UTILITY_LABEL_SIZE;

function* persistUtilityLabelSize({
  payload: size,
}: ReturnType<typeof updateUtilityLabelSize>): SagaGenerator<void> {
  // An empty or missing size removes the entry instead of storing it.
  const write = () => (size ? keyValue.set(KEY, size) : keyValue.remove(KEY));
  const { err } = yield* effectResult(() => call(write));
  if (err) logLabels.error("PERSIST UTILITY_LABEL_SIZE", err);
}

/** Stores the paper size of the labels that every location has, for the next start. */
export function* utilityLabels(): SagaGenerator<void> {
  const { err, res } = yield* effectResult(() => call(() => keyValue.get(KEY)));
  // After a failed read the store isn't hydrated, but later updates are still written.
  if (err) logLabels.error("HYDRATE UTILITY_LABEL_SIZE: ", err);
  else yield* put(hydrateUtilityLabelSize(res));
  yield* takeLatest(updateUtilityLabelSize, persistUtilityLabelSize);
}
