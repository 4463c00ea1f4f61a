/*
 * Writes the update statuses that the platform reports to the log as readable text.
 */
import { eventChannel } from "redux-saga";
import { type SagaGenerator, takeEvery } from "typed-redux-saga";
import { logGeneral } from "../../core/logging";
import { type UpdateStatus, updates } from "../../platform/updates";

/**
 * The `Record` over `UpdateStatus` makes the compiler ask for a text when a status is added, so
 * that the lookup below finds one for every member of the type.
 */
const STATUS_TEXT: Readonly<Record<UpdateStatus, string>> = {
  CHECKING_FOR_UPDATE: "Checking for updates.",
  DOWNLOADING_PACKAGE: "Downloading package.",
  INSTALLING_UPDATE: "Installing update.",
  UP_TO_DATE: "Up-to-date.",
  UPDATE_INSTALLED: "Update installed.",
  UNKNOWN_ERROR: "An unknown error occurred.",
};

/** Logs which version the device gets, and how. */
export function* updateStatusWatcher(): SagaGenerator<void> {
  const statuses = eventChannel<UpdateStatus>((emit) => updates.subscribe(emit));
  yield* takeEvery(statuses, (status: UpdateStatus) => {
    logGeneral("CODE_PUSH", { status: STATUS_TEXT[status] });
  });
}
