/*
 * Asks for a data prune when a sync brings at least one row that counts as finished. Each export
 * pairs a test on the row with the tables to prune, and the hook only dispatches the request: it
 * deletes nothing itself.
 */
import { dispatchAction } from "../../../core/store/bridge";
import { enqueueDataPrune } from "../../../state/syncInfo";
import type { ReceivedRow, SyncHooks } from "./types";

/** Has the device look for rows to delete after a completed one has come. */
const pruneAfter = (isFinished: (row: ReceivedRow) => boolean, tables: readonly string[]): SyncHooks => ({
  async onSyncDownCompleted(rows) {
    if (rows.some(isFinished)) await dispatchAction(enqueueDataPrune(tables));
  },
});

export const itemTemplateHooks = pruneAfter(
  ({ active }) => !active,
  ["ItemTemplate", "ItemOptionSet", "ItemOption", "ItemScore"],
);

export const listInstanceHooks = pruneAfter(
  ({ serverDeleted, completionTime }) => Boolean(serverDeleted || completionTime),
  [
    "ItemAuditHasPeripheral",
    "ItemResultHasPeripheral",
    "ItemResultHasItemFlag",
    "ItemAudit",
    "ItemResult",
    "ListInstance",
    "ItemResultSubListInstance",
    "File",
  ],
);

/**
 * A missing or null active counts as finished, just like 0, and so does an active event that has
 * an endTime.
 */
export const scenarioEventHooks = pruneAfter(
  ({ active, endTime }) => !active || Boolean(endTime),
  ["ScenarioEvent"],
);

export const workflowInstanceHooks = pruneAfter(
  ({ endTime }) => Boolean(endTime),
  ["WorkflowInstance", "WorkflowStateInstance", "WorkflowStateInstanceHasCondition"],
);
