import { nowInSeconds } from "../../core/time";
import { ListType } from "../../database/entities/lists";
import { parseEitherId, parseGlobalIds } from "../execution/ids";
import { allOf, anyOf, oneOf, raw, sql, type Sql } from "../execution/sql";
import type * as inputs from "../schema/inputs";
import { withListsAbove } from "./listsBelow";
import { idOfPresent, isAuthorOf, isClosedTo, mayManage, mayUse } from "./permissions";

export type ListInstancesFilter = Partial<inputs.ListInstancesFilter>;

/** Folders nest six levels deep at most, which also ends loops in bad data. */
const FOLDER_LEVELS = 6;

const inFolders = (folderIds: readonly string[]): Sql =>
  sql`template.listFolderId IN (
    WITH RECURSIVE below(id, level) AS (
      SELECT value, 1 FROM json_each(${JSON.stringify(parseGlobalIds(folderIds))})
      UNION SELECT folder.id, below.level + 1 FROM ListFolder folder JOIN below ON folder.parentId = below.id
      WHERE folder.active = 1 AND below.level < ${FOLDER_LEVELS})
    SELECT id FROM below)`;

/** Templates from before the types existed are tasks. Work orders and assets have screens of their own. */
export const isOfType = (template: Sql, type: ListInstancesFilter["listType"]): Sql => {
  if (type === "LOG") return sql`${template}.listType = ${ListType.Log}`;
  if (type === "TASK") return sql`coalesce(${template}.listType, ${ListType.Task}) = ${ListType.Task}`;
  return sql`coalesce(${template}.listType, '') NOT IN (${ListType.WorkOrder}, ${ListType.Asset})`;
};

/** CROSS JOIN keeps SQLite from going through all items. */
const listsOfOpenItems = (personId: string | null): Sql =>
  sql`SELECT result.listInstanceId FROM ItemAssignment assignment
    CROSS JOIN ItemResult result ON result.assignmentId = assignment.id
    WHERE assignment.assignedId = ${idOfPresent(personId)} AND assignment.active = 1 AND result.active = 1
      AND result.completionTime IS NULL AND coalesce(result.isDisplayed, 1) <> 0`;

/** The list is assigned to the person, or an open item in it or in a list below it. */
const isAssignedTo = (list: Sql, personId: string | null): Sql =>
  oneOf(
    sql`${list}.assignedId = ${idOfPresent(personId)}`,
    sql`${list}.id IN (${withListsAbove(listsOfOpenItems(personId))})`,
  );

const templateWhere = (list: Sql, condition: Sql): Sql =>
  sql`${list}.listId IN (SELECT template.id FROM ListTemplate template WHERE ${condition})`;

export const isForPerson = (list: Sql, filter: ListInstancesFilter, personId: string | null): Sql => {
  const isShared = templateWhere(list, sql`template.shareAll = 1`);
  if (filter.isShareAll != null) return filter.isShareAll ? isShared : sql`NOT ${isShared}`;
  if (filter.mode === "MANAGE")
    return oneOf(mayManage(sql`${list}.listId`, personId), isAuthorOf(list, personId));
  if (filter.mode === "MINE") return isAssignedTo(list, personId);
  return oneOf(
    isShared,
    mayUse(sql`${list}.listId`, personId),
    isAssignedTo(list, personId),
    // Whoever made a list for others has nothing to do in it, but looks back on it.
    filter.completionStatus && isAuthorOf(list, personId),
  );
};

/**
 * When the list expires. A check with an answer waits for whoever submits it, as long as its process runs, since what was
 * measured in time counts whenever that happens.
 */
export const expiryOf = (list: Sql): Sql =>
  sql`CASE WHEN ${list}.workflowInstanceId IS NULL OR coalesce(${list}.lateCount, 0) + coalesce(${list}.onTimeCount, 0) = 0
    OR NOT EXISTS (SELECT 1 FROM WorkflowInstance WHERE id = ${list}.workflowInstanceId AND endTime IS NULL)
    THEN ${list}.expireTime END`;

/** A list that was submitted with open items isn't done. The check of a process is, as its temperature ends it. */
const isDone = (list: Sql): Sql =>
  sql`(${list}.completionTime IS NOT NULL
    AND (coalesce(${list}.incompleteCount, 0) = 0 OR ${list}.workflowInstanceId IS NOT NULL))`;

const completionIs = (list: Sql, status: ListInstancesFilter["completionStatus"]): Sql | null => {
  if (status === "COMPLETE") return isDone(list);
  if (status === "INCOMPLETE") return sql`NOT ${isDone(list)}`;
  if (status === "BOTH") return null;
  return sql`${list}.completionTime IS NULL AND coalesce(${expiryOf(list)} > ${nowInSeconds()}, 1)`;
};

const within = (value: Sql, after?: number | null, before?: number | null): Sql =>
  allOf(after != null && sql`${value} >= ${after}`, before != null && sql`${value} <= ${before}`);

/**
 * When a past list counts. One without a deadline may have been there for days before it was needed, so its completion takes
 * the place of that time.
 */
export const pastTimeOf = (list: Sql, column: "displayTime" | "deadline"): Sql =>
  sql`coalesce(CASE WHEN ${list}.deadline IS NULL THEN ${list}.completionTime END, ${list}.${raw(column)})`;

/**
 * Lists appear at their display time; a device may be set to show them earlier, but food is not measured before its time.
 * Managers see the coming ones too.
 */
const isDisplayed = (list: Sql, filter: ListInstancesFilter): Sql | null => {
  const before = filter.displayBeforeTimestamp;
  if (filter.completionStatus) {
    const time = pastTimeOf(list, "displayTime");
    // Whoever asks for past lists may name the end of today. What appears until then is no history yet.
    return allOf(
      within(time, filter.displayAfterTimestamp, before),
      sql`coalesce(${time}, 0) <= ${nowInSeconds()}`,
    );
  }
  if (filter.mode === "MANAGE") return null;
  const now = nowInSeconds();
  return sql`coalesce(${list}.displayTime, 0) <=
    CASE WHEN ${list}.workflowInstanceId IS NULL THEN ${Math.max(before ?? 0, now)} ELSE ${now} END`;
};

/** Whether a device shows the list, whoever uses it. Without a filter these are the lists to be done now. */
export const isListThere = (list: Sql, filter: ListInstancesFilter = {}): Sql =>
  allOf(
    sql`${list}.active = 1 AND coalesce(${list}.serverDeleted, 0) = 0`,
    sql`coalesce(${list}.isTopLevel, 1) = ${filter.isSublist ? 0 : 1}`,
    completionIs(list, filter.completionStatus),
    isDisplayed(list, filter),
  );

export const listInstancesWhere = (
  list: Sql,
  filter: ListInstancesFilter,
  authedPersonId: string | null,
): Sql => {
  const assignees = filter.assigneeIds ?? filter.assignedPersonIds;
  return allOf(
    isListThere(list, filter),
    within(sql`${list}.deadline`, filter.deadlineAfterTimestamp, filter.deadlineBeforeTimestamp),
    isForPerson(list, filter, authedPersonId),
    // What stands below a restricted list may itself be shared with all.
    filter.isSublist && sql`NOT ${isClosedTo(sql`${list}.id`, authedPersonId)}`,
    templateWhere(
      list,
      allOf(
        isOfType(raw("template"), filter.listType),
        filter.rootListFolders && inFolders(filter.rootListFolders),
      ),
    ),
    filter.listInstances && sql`${list}.id IN ${anyOf(parseGlobalIds(filter.listInstances))}`,
    filter.listTemplateIds && sql`${list}.listId IN ${anyOf(parseGlobalIds(filter.listTemplateIds))}`,
    assignees && sql`${list}.assignedId IN ${anyOf(assignees.map(parseEitherId))}`,
    filter.workflowParentIds &&
      sql`${list}.workflowInstanceId IN (SELECT instance.id FROM WorkflowInstance instance
        JOIN Workflow workflow ON workflow.id = instance.workflowId
        WHERE workflow.parentId IN ${anyOf(parseGlobalIds(filter.workflowParentIds))})`,
  );
};
