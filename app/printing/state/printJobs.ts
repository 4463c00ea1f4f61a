import { createSelector } from "@reduxjs/toolkit";
import type { State } from "../../core/store/state";
import { hasFailed, type QueueEntry, selectPrinterQueue, STATUS } from "./printerQueue";

// Selectors for the print queue.

export const selectPrintJobs = selectPrinterQueue;

export const selectLabelFromQueue = (state: State, id: string): QueueEntry | undefined =>
  selectPrinterQueue(state)[id];

export const selectRecentPrintTimes = ({ printerQueue }: State) => printerQueue.recentPrintTimes;

const selectPending = createSelector(selectPrinterQueue, (queue) =>
  Object.values(queue).filter((entry) => !hasFailed(entry)),
);

/** Also those that were printed just now. */
export const selectPrintJobsInQueue = (state: State): number => selectPending(state).length;

export const selectFailedPrintJobs = (state: State): number =>
  Object.keys(selectPrinterQueue(state)).length - selectPrintJobsInQueue(state);

export const selectPrintersWithPrintJobsInQueue = createSelector(selectPending, (entries) => [
  ...new Set(entries.map(({ printerId }) => printerId)),
]);

/** The ids of labels that count as on hand as soon as their printer has them. */
export const selectLabelsToCount = createSelector(selectPending, (entries): ReadonlySet<string> => {
  const coming = entries.filter(
    ({ status, payload }) => payload.countsAsOnHand && status !== STATUS.JOB_FINISHED,
  );
  return new Set(coming.flatMap(({ payload }) => payload.jobs.map(({ label }) => label.id)));
});
