import { SUPPORTED_IMAGE_EXTENSIONS } from "../../core/constants";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../core/time";
import type { SqlValue } from "../../platform/sqlite";
import type { Connection } from "../Connection";
import { quoteName, quoteText } from "../sql";
import { FINISHED_LISTS, finishedBefore, marked } from "./finishedLists";

export { getCompletedPrunableRecords } from "./finishedLists";

interface PruningRule {
  /** SQL: which rows may be deleted. */
  readonly condition: string;
  /** Gives the value of ?1 in the condition. */
  readonly before?: () => number;
  /** The column whose value marks name. A marked row is kept; without this column marks are ignored. */
  readonly markedBy?: string;
}

const DAYS_AFTER_END = 7;
const endedBefore = () => nowInSeconds() - DAYS_AFTER_END * ONE_DAY_IN_SECONDS;

const ofEndedLists = `(SELECT id FROM ListInstance WHERE serverDeleted = 1 OR id IN (${FINISHED_LISTS}))`;
/** SQL: the row that `column` names doesn't exist. */
const missing = (column: string, parent: string) =>
  `NOT EXISTS (SELECT 1 FROM ${parent} parent WHERE parent.id = ${column})`;

/**
 * What can be deleted from each table, in the order of one pass: first rows that are found through a list, then the
 * list, then rows that have lost what they belonged to.
 */
const RULES: Readonly<Record<string, PruningRule>> = {
  ItemAuditHasPeripheral: {
    condition: `itemAuditId IN (SELECT audit.id FROM ItemAudit audit
      JOIN ListInstance list ON list.id = audit.listInstanceId WHERE list.serverDeleted = 1)`,
    markedBy: "itemAuditId",
  },
  // Only photos are deleted. Answers in other files stay.
  File: {
    condition: `uploaded = 1 AND fileExtension IN (${SUPPORTED_IMAGE_EXTENSIONS.map(quoteText).join(", ")})
      AND id IN (SELECT resultId FROM ItemResult WHERE listInstanceId IN ${ofEndedLists} UNION
        SELECT chosen.resultId FROM ItemResult item JOIN ItemResultValue chosen ON chosen.itemResultId = item.id
        WHERE item.listInstanceId IN ${ofEndedLists})`,
    before: finishedBefore,
    markedBy: "id",
  },
  ItemResult: { condition: `listInstanceId IN ${ofEndedLists}`, before: finishedBefore, markedBy: "id" },
  // Work orders and assets are kept, and show the questions of inactive templates, too.
  ItemTemplate: {
    condition: `active = 0 AND id NOT IN (${[
      "ItemResult",
      "WorkOrderInstanceProperty",
      "AssetInstanceProperty",
    ]
      .map((table) => `SELECT itemTemplateId FROM ${table} WHERE itemTemplateId IS NOT NULL`)
      .join(" UNION ")})`,
    markedBy: "id",
  },
  ListInstance: { condition: `id IN ${ofEndedLists}`, before: finishedBefore, markedBy: "id" },
  // Answers that come later are still looked at with the alerts of their time.
  ScenarioEvent: { condition: "active = 0 OR endTime < ?1", before: endedBefore },
  ItemResultHasPeripheral: {
    condition: `NOT EXISTS (SELECT 1 FROM ItemResult item JOIN ListInstance list ON list.id = item.listInstanceId
      WHERE item.id = ItemResultHasPeripheral.itemResultId AND list.id NOT IN (${FINISHED_LISTS}))`,
    before: finishedBefore,
  },
  ItemAudit: { condition: `listInstanceId IN ${ofEndedLists}`, before: finishedBefore, markedBy: "id" },
  ItemResultSubListInstance: {
    condition: `${missing("ItemResultSubListInstance.itemResultId", "ItemResult")} AND ${missing("ItemResultSubListInstance.listInstanceId", "ListInstance")}`,
    markedBy: "id",
  },
  // What is active stays, also while no question uses it: the office may bring one back or still prepare it, and the
  // server sends only what has changed.
  ItemOptionSet: {
    condition: `active = 0
      AND NOT EXISTS (SELECT 1 FROM ItemTemplate item WHERE item.itemOptionSetId = ItemOptionSet.id)`,
    markedBy: "id",
  },
  ItemOption: {
    condition: `active = 0 AND ${missing("ItemOption.itemOptionSetId", "ItemOptionSet")}`,
    markedBy: "id",
  },
  ItemScore: { condition: "active = 0", markedBy: "id" },
  ItemResultHasItemFlag: {
    condition: missing("ItemResultHasItemFlag.itemResultId", "ItemResult"),
    markedBy: "id",
  },
  WorkflowInstance: { condition: "endTime < ?1", before: endedBefore },
  WorkflowStateInstance: {
    condition: missing("WorkflowStateInstance.workflowInstanceId", "WorkflowInstance"),
  },
  WorkflowStateInstanceHasCondition: {
    condition: missing("WorkflowStateInstanceHasCondition.workflowStateInstanceId", "WorkflowStateInstance"),
  },
};

export const PRUNING_ORDER: readonly string[] = Object.keys(RULES);

/** Deletes the rows of a table that the device no longer needs, and gives how many there were. */
export const pruneRecords = async (connection: Connection, tableName: string): Promise<number> => {
  const rule = RULES[tableName];
  if (!rule) throw new Error(`Nothing says what may go of ${tableName}`);
  const unlessMarked = rule.markedBy ? ` AND ${quoteName(rule.markedBy)} NOT IN (${marked(tableName)})` : "";
  const params: readonly SqlValue[] = rule.before ? [rule.before()] : [];
  const [result] = await connection.executeSql(
    [[`DELETE FROM ${quoteName(tableName)} WHERE (${rule.condition})${unlessMarked}`, params]],
    { verbose: true, durability: "NORMAL" },
  );
  return result?.rowsAffected ?? 0;
};
