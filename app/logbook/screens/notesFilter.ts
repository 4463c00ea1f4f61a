import type { LogbookFilter } from "../state/logbook";

/** What the device is asked for. */
export const getNotesFilter = ({
  logbookDateRange: [createAfterTimestamp, createBeforeTimestamp],
  logbookFlagStatusFilter: flagType,
  logbookReadStatusFilter: readStatus,
  logbookSearchStringFilter: searchString,
}: LogbookFilter) => ({
  createAfterTimestamp,
  createBeforeTimestamp,
  flagType,
  searchString,
  isVisibleInLogbook: true,
  ...(readStatus !== "BOTH" && { isRead: readStatus === "READ" }),
});
