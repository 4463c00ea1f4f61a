/*
 * Gives the SQL conditions and the order for the products and workflows that a request asks for.
 */
import { parseGlobalIds } from "../execution/ids";
import { allOf, anyOf, sql } from "../execution/sql";
import { defaultOrderBy, type RootFields } from "./rootField";

export const productFields = {
  products: {
    // An empty list of workflowParentIds counts as no filter, while an empty list of productIds
    // still adds its condition and matches nothing. `isActive: false` adds none, so inactive
    // products stay in.
    where: (product, { args: { filter } }) =>
      allOf(
        filter?.isActive && sql`${product}.active = 1`,
        filter?.productIds && sql`${product}.id IN ${anyOf(parseGlobalIds(filter.productIds))}`,
        Boolean(filter?.workflowParentIds?.length) &&
          sql`${product}.id IN (SELECT productId FROM ProductHasWorkflow
            WHERE active = 1 AND workflowParentId IN ${anyOf(parseGlobalIds(filter?.workflowParentIds ?? []))})`,
      ),
    order: defaultOrderBy,
  },
  workflows: {
    where: (workflow, { args: { filter } }) =>
      allOf(
        filter.isActive && sql`${workflow}.active = 1`,
        filter.workflowIds && sql`${workflow}.id IN ${anyOf(parseGlobalIds(filter.workflowIds))}`,
      ),
    order: defaultOrderBy,
  },
} satisfies RootFields;
