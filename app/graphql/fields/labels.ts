import { findOwnLabels } from "../../core/labelNames";
import { parseGlobalId, parseGlobalIds } from "../execution/ids";
import { directionOf } from "../execution/order";
import { allOf, anyOf, contains, oneOf, raw, type Sql, sql } from "../execution/sql";
import { categoriesOf } from "../types/labels";
import { idOfPresent } from "./permissions";
import { activeRows, byId, type RootFields } from "./rootField";

const rolesOf = (personId: string | null): Sql =>
  sql`(SELECT groupId FROM Person_Has_Group WHERE personId = ${idOfPresent(personId)} AND active = 1)`;

const RESTRICTED = raw("SELECT dateCodeCategoryId FROM DateCodeCategoryHasGroup WHERE active = 1");

/** Whether the roles may see the category. One that names no roles is everybody's. */
const isOpenTo = (roleIds: Sql, categoryId: Sql): Sql =>
  oneOf(
    sql`${categoryId} NOT IN (${RESTRICTED})`,
    sql`${categoryId} IN (${RESTRICTED} AND groupId IN ${roleIds})`,
  );

/** Whether one of the label's categories is open to the roles. A label without a category is. */
const isFoundBy = (roleIds: Sql, label: Sql): Sql =>
  sql`coalesce((SELECT max(${isOpenTo(roleIds, raw("category.id"))}) FROM DateCodeCategory category
    WHERE category.id IN (${categoriesOf(label)})), 1)`;

const isInCategories = (label: Sql, categoryIds: Sql): Sql =>
  oneOf(
    sql`${label}.dateCodeCategoryId IN ${categoryIds}`,
    sql`${label}.id IN (SELECT dateCodeId FROM DateCodeHasCategory
      WHERE active = 1 AND dateCodeCategoryId IN ${categoryIds})`,
  );

const isInBatch = (label: Sql): Sql =>
  sql`EXISTS (SELECT 1 FROM DateCodeBatchHasDateCode link JOIN DateCodeBatch batch ON batch.id = link.batchId
    WHERE link.dateCodeId = ${label}.id AND batch.active = 1)`;

const timesPrinted = (label: Sql): Sql =>
  sql`(SELECT count(*) FROM DateCodeLabel WHERE dateCodeId = ${label}.id AND active = 1)`;

/** Whether people read the text of a search in the label's name. In the database, our own labels have only English ones. */
const isNamed = (label: Sql, search: string): Sql => {
  const ownLabels = findOwnLabels(search);
  return oneOf(
    contains(sql`${label}.productName`, search),
    ownLabels.length > 0 && sql`${label}.id IN ${anyOf(parseGlobalIds(ownLabels))}`,
  );
};

/** Templates of the application's own, for labels that need no set-up. They are left out of the list of templates. */
const UTILITY_TEMPLATES = ["tri-language-template", "tri-duration-template", "wrapped-name-template"];

export const labelFields = {
  label: byId,
  labels: {
    where: (label, { args: { filter }, context: { personId } }) =>
      allOf(
        filter?.labelIds
          ? sql`${label}.id IN ${anyOf(parseGlobalIds(filter.labelIds))}`
          : isFoundBy(rolesOf(personId), label),
        filter?.restrictByCategoryRole && isFoundBy(anyOf(filter.personRoleIds ?? []), label),
        filter?.labelCategoryIds && isInCategories(label, anyOf(parseGlobalIds(filter.labelCategoryIds))),
        filter?.productName && isNamed(label, filter.productName),
        filter?.excludeLabelsInBatches && sql`NOT ${isInBatch(label)}`,
      ),
    order: (label, { args: { order } }) => {
      const byPrints =
        order?.frequentlyPrinted && sql`${timesPrinted(label)} ${raw(directionOf(order.frequentlyPrinted))}`;
      const byName =
        order?.productName && sql`${label}.productName COLLATE NOCASE ${raw(directionOf(order.productName))}`;
      return byPrints && byName ? sql`${byPrints}, ${byName}` : byPrints || byName || null;
    },
    limit: ({ first }) => first,
  },
  labelCategories: {
    where: (category, { args: { filter }, context: { personId } }) =>
      allOf(
        sql`${category}.active = 1`,
        Boolean(filter?.ids?.length) && sql`${category}.id IN ${anyOf(parseGlobalIds(filter?.ids ?? []))}`,
        filter?.productName &&
          sql`${category}.id IN (SELECT dateCodeCategoryId FROM DateCode label
            WHERE ${isNamed(raw("label"), filter.productName)})`,
        filter?.isShareAll == null
          ? isOpenTo(rolesOf(personId), sql`${category}.id`)
          : sql`(${category}.id NOT IN (${RESTRICTED})) = ${Number(filter.isShareAll)}`,
      ),
    order: (_category, { args: { order } }) =>
      order?.name ? { orderBy: "name", orderDirection: order.name } : null,
  },
  labelBatches: {
    where: (batch, { args: { filter }, context: { personId } }) =>
      allOf(
        oneOf(sql`${batch}.categoryId IS NULL`, isOpenTo(rolesOf(personId), sql`${batch}.categoryId`)),
        filter && sql`${batch}.active = 1`,
        filter?.categoryIds && sql`${batch}.categoryId IN ${anyOf(parseGlobalIds(filter.categoryIds))}`,
        filter?.search?.trim() &&
          oneOf(
            contains(sql`${batch}.name`, filter.search),
            sql`${batch}.id IN (SELECT link.batchId FROM DateCodeBatchHasDateCode link
              JOIN DateCode label ON label.id = link.dateCodeId
              WHERE ${contains(raw("label.externalLabelId"), filter.search)})`,
          ),
      ),
    order: { name: "ASC" },
  },
  labelTemplate: {
    where: (template, { args: { id } }) => sql`${template}.id = ${id ?? null}`,
  },
  labelTemplates: {
    where: (template) => sql`${template}.active = 1 AND ${template}.id NOT IN ${anyOf(UTILITY_TEMPLATES)}`,
    order: { name: "ASC" },
  },
  labelOptionSet: byId,
  labelOptionSets: activeRows,
  prepLists: {},
  prepListFormulas: {
    where: (formula, { args: { filter } }) =>
      filter ? sql`${formula}.prepListId = ${parseGlobalId(filter.prepListId)}` : raw("1"),
    order: { sortOrder: "ASC" },
  },
} satisfies RootFields;
