import { COMPLETE_PERMISSION, MANAGE_PERMISSION } from "../../database/entities/lists";
import { sql, type Sql } from "../execution/sql";

/** Whether an active role of the person has an active permission on the template. Nobody has none. */
const hasPermission = (templateId: Sql, personId: string | null, types: Sql): Sql =>
  sql`${templateId} IN (SELECT permission.listId FROM ListPermission permission
    JOIN Person_Has_Group member ON member.groupId = permission.groupId
    JOIN "Group" role ON role.id = member.groupId
    WHERE member.personId = ${personId} AND member.active = 1 AND role.active = 1
      AND permission.active = 1 AND permission.permissionType IN (${types}))`;

export const mayComplete = (templateId: Sql, personId: string | null): Sql =>
  hasPermission(templateId, personId, sql`${COMPLETE_PERMISSION}`);

export const mayManage = (templateId: Sql, personId: string | null): Sql =>
  hasPermission(templateId, personId, sql`${MANAGE_PERMISSION}`);

export const mayUse = (templateId: Sql, personId: string | null): Sql =>
  hasPermission(templateId, personId, sql`${COMPLETE_PERMISSION}, ${MANAGE_PERMISSION}`);

/**
 * Whoever makes a list without a template looks after it, also where it is for somebody else: nobody has a permission to
 * manage it. What an answer called for is not theirs to take away.
 */
export const isAuthorOf = (list: Sql, personId: string | null): Sql =>
  sql`(${list}.createPersonId IS NOT NULL AND ${list}.createPersonId IS ${personId} AND EXISTS (
    SELECT 1 FROM ListTemplate own WHERE own.id = ${list}.listId AND own.adHoc = 1 AND own.plannedCASourceItemTemplateParentId IS NULL))`;
