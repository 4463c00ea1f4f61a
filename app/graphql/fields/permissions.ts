import { COMPLETE_PERMISSION, ListType, MANAGE_PERMISSION } from "../../database/entities/lists";
import { raw, sql, type Sql } from "../execution/sql";
import { withListsBelow } from "./listsBelow";

/**
 * The person's id, or NULL for somebody who was removed: the rows of their roles and assignments stay, but open nothing
 * any more.
 */
export const idOfPresent = (personId: string | null): Sql =>
  sql`(SELECT ${personId} WHERE NOT EXISTS (SELECT 1 FROM Person WHERE id = ${personId} AND active = 0))`;

/** Whether one of the person's active roles has an active permission on the template. Without a person it is false. */
const hasPermission = (templateId: Sql, personId: string | null, types: Sql): Sql =>
  sql`${templateId} IN (SELECT permission.listId FROM ListPermission permission
    JOIN Person_Has_Group member ON member.groupId = permission.groupId
    JOIN "Group" role ON role.id = member.groupId
    WHERE member.personId = ${idOfPresent(personId)} AND member.active = 1 AND role.active = 1
      AND permission.active = 1 AND permission.permissionType IN (${types}))`;

export const mayComplete = (templateId: Sql, personId: string | null): Sql =>
  hasPermission(templateId, personId, sql`${COMPLETE_PERMISSION}`);

export const mayManage = (templateId: Sql, personId: string | null): Sql =>
  hasPermission(templateId, personId, sql`${MANAGE_PERMISSION}`);

export const mayUse = (templateId: Sql, personId: string | null): Sql =>
  hasPermission(templateId, personId, sql`${COMPLETE_PERMISSION}, ${MANAGE_PERMISSION}`);

/** Whether the template's lists are for a role, whoever has it. */
export const isForRole = (templateId: Sql): Sql =>
  sql`${templateId} IN (SELECT permission.listId FROM ListPermission permission
    JOIN "Group" role ON role.id = permission.groupId
    WHERE permission.active = 1 AND role.active = 1)`;

/**
 * Whether the person made this list without a template. Its author manages it, also when it is for somebody else, since
 * no role has a permission for it. A list that an answer called for doesn't belong to whoever gave the answer.
 */
export const isAuthorOf = (list: Sql, personId: string | null): Sql =>
  sql`(${list}.createPersonId IS NOT NULL AND ${list}.createPersonId IS ${idOfPresent(personId)} AND EXISTS (
    SELECT 1 FROM ListTemplate own WHERE own.id = ${list}.listId AND own.adHoc = 1 AND own.plannedCASourceItemTemplateParentId IS NULL))`;

/**
 * Whether the list is restricted and the person lacks the permission, also when its id is known. Sub-lists follow the
 * list at their top, and corrective actions the list that raised them. An item that is assigned to the person opens all of
 * them.
 */
export const isClosedTo = (listId: Sql | string | null, personId: string | null): Sql => sql`EXISTS (
  SELECT 1 FROM ListInstance list
  JOIN ListInstance above ON above.id = coalesce(list.rootListInstanceId, list.id)
  JOIN ListInstance root ON root.id = coalesce(above.rootListInstanceId, above.id)
  JOIN ListTemplate template ON template.id = root.listId
  WHERE list.id = ${listId} AND coalesce(template.shareAll, 0) = 0
    AND coalesce(template.listType, '') NOT IN (${ListType.WorkOrder}, ${ListType.Asset})
    AND coalesce(${idOfPresent(personId)} IN (root.assignedId, list.assignedId), 0) = 0
    AND NOT EXISTS (SELECT 1 FROM (${withListsBelow(raw("VALUES (root.id), (list.id)"), { onlyShown: false })}) tree
      CROSS JOIN ItemResult item ON item.listInstanceId = tree.id
      CROSS JOIN ItemAssignment assignment ON assignment.id = item.assignmentId
      WHERE assignment.assignedId = ${idOfPresent(personId)} AND assignment.active = 1)
    AND NOT ${mayUse(raw("template.id"), personId)} AND NOT ${isAuthorOf(raw("root"), personId)})`;
