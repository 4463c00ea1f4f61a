/*
 * Builds the conditions and sort orders for folders, lists, templates and assets. What a person
 * may reach is worked out in SQL from the personId of the context, together with the rules in
 * permissions and listInstancesFilter, while the arguments narrow the result further. Fields for
 * many rows use where for this, but the single list is looked up by its id and has a separate
 * check for refusal.
 */
import { parseGlobalId, parseGlobalIds } from "../execution/ids";
import { directionOf } from "../execution/order";
import { allOf, anyOf, contains, oneOf, raw, sql, type Sql } from "../execution/sql";
import { isOfType, listInstancesWhere, pastTimeOf } from "./listInstancesFilter";
import { idOfPresent, isAuthorOf, isClosedTo, mayComplete, mayManage } from "./permissions";
import { byId, defaultOrderBy, descendingOrderBy, type RootFields } from "./rootField";

/**
 * Folders in which the person can reach a template, there or further down, and folders that hold no template at all
 * down to the sixth level. Each folder's counts climb to the folders above it.
 */
const reachableFolders = (personId: string | null): Sql => sql`
  WITH RECURSIVE own AS (SELECT groupId FROM Person_Has_Group WHERE personId = ${idOfPresent(personId)} AND active = 1),
  counts AS (
    SELECT folder.id, folder.parentId,
      coalesce(sum(template.shareAll = 1 OR permission.groupId IN own), 0) AS hasAccess,
      coalesce(sum(template.shareAll = 0 AND coalesce(permission.groupId NOT IN own, 1)), 0) AS noAccess
    FROM ListFolder folder
    LEFT JOIN ListTemplate template ON template.listFolderId = folder.id AND template.active = 1
    LEFT JOIN ListPermission permission ON permission.listId = template.id AND permission.active = 1
    WHERE folder.active = 1
    GROUP BY folder.id),
  chain(id, parentId, hasAccess, noAccess, level) AS (
    SELECT id, parentId, hasAccess, noAccess, 1 FROM counts
    UNION ALL
    SELECT parent.id, parent.parentId, chain.hasAccess, chain.noAccess, chain.level + 1
    FROM chain JOIN ListFolder parent ON parent.id = chain.parentId AND parent.active = 1
    WHERE chain.level < 6)
  SELECT id FROM chain GROUP BY id HAVING sum(hasAccess) > 0 OR (sum(hasAccess) = 0 AND sum(noAccess) = 0)`;

/** Templates from which the person may start a list at any time. */
export const onTheFlyTemplates = (template: Sql, personId: string | null): Sql =>
  oneOf(
    sql`${template}.assignedCanCreate = 1 AND ${oneOf(sql`${template}.shareAll = 1`, mayComplete(sql`${template}.id`, personId))}`,
    sql`${template}.manageCanCreate = 1 AND ${mayManage(sql`${template}.id`, personId)}`,
  );

/** The times that past lists are sorted by. */
const TIMES = new Map<string | undefined, "displayTime" | "deadline">([
  ["displayTimestamp", "displayTime"],
  ["deadlineTimestamp", "deadline"],
]);

export const listFields = {
  listFolders: {
    // A folder whose only template is closed to the person counts 0 with access and 1 without, so
    // it is hidden, and so is its parent. If a second folder under that parent has a shared
    // template, the parent counts 1 and 1 and shows. A parentListFolderId of null asks for the top
    // folders, unlike one that is left out, hence the separate test for null.
    where: (folder, { args: { filter }, context }) =>
      allOf(
        sql`${folder}.id IN (${reachableFolders(context.personId)})`,
        filter?.isActive && sql`${folder}.active = 1`,
        filter?.listFolderIds && sql`${folder}.id IN ${anyOf(parseGlobalIds(filter.listFolderIds))}`,
        filter?.parentListFolderId === null && sql`${folder}.parentId IS NULL`,
        filter?.parentListFolderId && sql`${folder}.parentId = ${parseGlobalId(filter.parentListFolderId)}`,
        filter?.searchString && contains(sql`${folder}.name`, filter.searchString),
      ),
    order: defaultOrderBy,
  },
  listInstances: {
    where: (list, { args, context }) => listInstancesWhere(list, args.filter ?? {}, context.personId),
    // Past lists must sort by the same time that the filter compares. A list without a deadline,
    // displayed at 100 and completed at 900, sorts at 900 once a completionStatus is given, but at
    // 100 without one.
    order: (list, asked) => {
      const order = descendingOrderBy(list, asked);
      // Stays undefined without a completionStatus, without an order, or for any column but the
      // two times. The order then goes on unchanged.
      const time = asked.args.filter?.completionStatus && TIMES.get(order?.orderBy);
      return order && time ? sql`${pastTimeOf(list, time)} ${raw(directionOf(order.orderDirection))}` : order;
    },
  },
  listInstance: {
    ...byId,
    // Finding a row by its id doesn't ask who may see it, so this check has to. For an id without
    // a row isClosedTo is false, as its EXISTS finds nothing.
    refusedWhen: ({ args, context }) => isClosedTo(parseGlobalId(args.id), context.personId),
  },
  listTemplates: {
    // Leaving out isActive gives active templates only, while false gives active and inactive ones
    // together. The name "list" in raw must stay the same as the alias in the subquery around it.
    // Authors are let in beside managers because their own templates have no role that could
    // manage them.
    where: (template, { args: { filter }, context: { personId } }) =>
      allOf(
        isOfType(template, filter?.listType),
        filter?.isActive !== false && sql`${template}.active = 1`,
        filter?.isManageable &&
          oneOf(
            mayManage(sql`${template}.id`, personId),
            sql`${template}.id IN (SELECT list.listId FROM ListInstance list WHERE ${isAuthorOf(raw("list"), personId)})`,
          ),
        filter?.allowsForOnTheFlyListInstances && onTheFlyTemplates(template, personId),
        filter?.searchString && contains(sql`${template}.title`, filter.searchString),
        filter?.listFolderId && sql`${template}.listFolderId = ${parseGlobalId(filter.listFolderId)}`,
      ),
    order: defaultOrderBy,
  },
  listTemplate: byId,
  assetInstances: {
    // An empty array of ids counts as no filter here, which is why the length is tested and not
    // just the array. One property with any of the personResultIds is enough for an asset to
    // match. The fallbacks to [] only satisfy the types, since the length has already shown that
    // there are ids.
    where: (asset, { args: { filter } }) =>
      allOf(
        sql`${asset}.active = 1`,
        sql`${asset}.listId IN (SELECT id FROM ListTemplate WHERE active = 1)`,
        Boolean(filter?.templateIds?.length) &&
          sql`${asset}.listId IN ${anyOf(parseGlobalIds(filter?.templateIds ?? []))}`,
        Boolean(filter?.personResultIds?.length) &&
          sql`${asset}.id IN (SELECT listInstanceId FROM AssetInstanceProperty
            WHERE resultId IN ${anyOf(parseGlobalIds(filter?.personResultIds ?? []))})`,
      ),
    order: defaultOrderBy,
  },
} satisfies RootFields;
