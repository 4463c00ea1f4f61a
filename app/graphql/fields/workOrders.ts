/*
 * Turns the filters for work orders and their templates into SQL conditions. Helpers each build
 * one condition for a given row, and `allOf` joins those that apply, so a filter left out adds
 * nothing. Who is asking matters for lists of orders and for templates, but not where orders are
 * named by their ids.
 */
import { ListType } from "../../database/entities/lists";
import { parseEitherId, parseGlobalIds } from "../execution/ids";
import { allOf, anyOf, contains, oneOf, type Sql, sql } from "../execution/sql";
import type { WorkOrderInstancesFilter } from "../schema/inputs";
import type { WorkOrderAttribute } from "../types/workOrders";
import { onTheFlyTemplates } from "./lists";
import { idOfPresent, mayUse } from "./permissions";
import { byId, defaultOrderBy, type RootFields } from "./rootField";

/** Finds a work order by its title or by the number that people call it by, such as "MNT-104". */
const matches = (order: Sql, search: string): Sql =>
  oneOf(
    contains(sql`${order}.instanceTitle`, search),
    contains(
      sql`(SELECT coalesce(referenceName || '-', '') FROM ListTemplate WHERE id = ${order}.listId) || ${order}.referenceId`,
      search,
    ),
  );

/**
 * A given `isShareAll` decides alone, without regard to the person. Otherwise one of three reasons
 * is enough: the template is shared, the person may use it, or the order is assigned to the
 * person.
 */
const isForPerson = (order: Sql, isShareAll: boolean | null | undefined, personId: string | null): Sql => {
  const isShared = sql`${order}.listId IN (SELECT id FROM ListTemplate WHERE shareAll = 1)`;
  if (isShareAll != null) return isShareAll ? isShared : sql`NOT ${isShared}`;
  return oneOf(
    isShared,
    mayUse(sql`${order}.listId`, personId),
    sql`${order}.assignedId = ${idOfPresent(personId)}`,
  );
};

/**
 * Goes from the order's attribute to the property it marks and on to the option chosen there.
 * Comparing parentId lets options with the same parent match alike. A missing or empty list gives
 * null, which means no condition.
 */
const hasOption = (
  order: Sql,
  attribute: WorkOrderAttribute,
  optionParentIds: readonly string[] | null | undefined,
): Sql | null =>
  !optionParentIds?.length
    ? null
    : sql`${order}.id IN (SELECT attribute.listInstanceId FROM WorkOrderInstanceHasPropertyAttribute attribute
    JOIN WorkOrderInstanceProperty property ON property.id = attribute.itemResultId
    JOIN ItemOption choice ON choice.id = property.resultId
    WHERE attribute.type = ${attribute} AND attribute.active = 1
      AND choice.parentId IN ${anyOf(parseGlobalIds(optionParentIds))})`;

/**
 * With `isAssigned: false` and persons given, an order matches if it is theirs or nobody's. That
 * is why the null check inside `allOf` is skipped when there are persons: assignedId can't be null
 * and in the list at once, so Ben's order would be lost. With neither field given, every order
 * passes.
 */
const isAssignedAs = (order: Sql, { assignedPersonIds, isAssigned }: WorkOrderInstancesFilter): Sql =>
  oneOf(
    allOf(
      isAssigned === true && sql`${order}.assignedId IS NOT NULL`,
      isAssigned === false && !assignedPersonIds && sql`${order}.assignedId IS NULL`,
      assignedPersonIds && sql`${order}.assignedId IN ${anyOf(assignedPersonIds.map(parseEitherId))}`,
    ),
    isAssigned === false && sql`${order}.assignedId IS NULL`,
  );

export const workOrderFields = {
  workOrderInstance: byId,
  workOrderInstanceProperty: byId,
  /**
   * Work orders that the person's roles may see or that are assigned to the person. One asked for by its id opens for
   * everybody.
   */
  workOrderInstances: {
    // A missing `isActive` counts as true, and false finds only inactive orders. Given ids replace
    // the check on the person, and `isShareAll` is then ignored. An empty search text adds no
    // condition.
    where: (order, { args: { filter }, context }) =>
      allOf(
        sql`${order}.active = ${filter?.isActive === false ? 0 : 1} AND coalesce(${order}.serverDeleted, 0) = 0`,
        filter?.instanceIds
          ? sql`${order}.id IN ${anyOf(parseGlobalIds(filter.instanceIds))}`
          : isForPerson(order, filter?.isShareAll, context.personId),
        filter?.completionStatus === "INCOMPLETE" && sql`${order}.completionTime IS NULL`,
        filter?.completionStatus === "COMPLETE" && sql`${order}.completionTime IS NOT NULL`,
        filter?.searchString && matches(order, filter.searchString),
        filter?.locationIds && sql`${order}.locationId IN ${anyOf(parseGlobalIds(filter.locationIds))}`,
        filter?.templateIds && sql`${order}.listId IN ${anyOf(parseGlobalIds(filter.templateIds))}`,
        hasOption(order, "PRIORITY", filter?.priorityItemOptionParentIds),
        hasOption(order, "STATUS", filter?.statusItemOptionParentIds),
        filter && isAssignedAs(order, filter),
      ),
    order: defaultOrderBy,
  },
  workOrderTemplates: {
    // `isActive: false` adds no condition, so it finds active and inactive templates alike.
    where: (template, { args: { filter }, context }) =>
      allOf(
        sql`${template}.listType = ${ListType.WorkOrder}`,
        onTheFlyTemplates(template, context.personId),
        filter?.isActive && sql`${template}.active = 1`,
        filter?.ids && sql`${template}.id IN ${anyOf(parseGlobalIds(filter.ids))}`,
      ),
    order: defaultOrderBy,
  },
} satisfies RootFields;
