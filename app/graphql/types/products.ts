import {
  common,
  expression,
  reference,
  type RelationField,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { allOf, anyOf, raw, sql } from "../execution/sql";
import type { Arguments } from "../schema/inputs";

/** The processes of a product, which names them by the id that all versions share. */
const workflows = (linkCondition: string): RelationField =>
  related(
    (product, workflow) => sql`${workflow}.active = 1 AND ${workflow}.parentId IN (
      SELECT workflowParentId FROM ProductHasWorkflow WHERE productId = ${product}.id AND ${raw(linkCondition)})`,
    { order: { name: "ASC" } },
  );

export const productTypes = {
  Product: {
    table: "Product",
    fields: {
      ...common,
      allowedWorkflows: workflows("active = 1"),
      defaultWorkflow: workflows("active = 1 AND isDefault = 1"),
      productVariables: related<Arguments["Product"]["productVariables"]>(
        (product, variable, { args: { keys } }) =>
          allOf(
            sql`${variable}.productId = ${product}.id AND ${variable}.active = 1`,
            keys && sql`${variable}.key IN ${anyOf(keys)}`,
          ),
        { optional: true },
      ),
      lastVariableUpdateTimestamp: expression(
        (product) =>
          sql`(SELECT max(updateTime) FROM ProductVariable WHERE productId = ${product}.id AND active = 1)`,
      ),
    },
  },
  ProductVariable: { table: "ProductVariable", fields: { ...common, product: reference("productId") } },
} satisfies Record<string, TypeMapping>;
