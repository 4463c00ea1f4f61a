import { createSelector } from "@reduxjs/toolkit";
import type { State } from "../../core/store/state";
import { hasFailed, type QueueEntry, selectPrinterQueue } from "./printerQueue";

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
