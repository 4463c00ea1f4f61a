import { toGlobalId } from "../../core/globalId";
import { parseGlobalId } from "../execution/ids";
import {
  activeRows,
  children,
  column,
  common,
  expression,
  linked,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { raw, type Sql, sql } from "../execution/sql";
import type { Arguments } from "../schema/inputs";

const printCount = expression<Arguments["Label"]["printCount"]>(
  (label, { args: { personId, afterTimestamp } }) => {
    if (personId == null && afterTimestamp == null) return raw("NULL");
    const byPerson =
      personId == null ? raw("startPersonId IS NULL") : sql`startPersonId = ${parseGlobalId(personId)}`;
    return sql`(SELECT count(*) FROM DateCodeLabel
    WHERE dateCodeId = ${label}.id AND active = 1 AND ${byPerson} AND startTime >= ${afterTimestamp ?? null})`;
  },
);

/** The label's own category and the others that show it. */
export const categoriesOf = (label: Sql): Sql =>
  sql`SELECT ${label}.dateCodeCategoryId UNION ALL
    SELECT dateCodeCategoryId FROM DateCodeHasCategory WHERE dateCodeId = ${label}.id AND active = 1`;

export const labelTypes = {
  Label: {
    table: "DateCode",
    rows: activeRows("DateCode"),
    fields: {
      ...common,
      name: column("productName"),
      unit: expression(
        (label) => sql`(SELECT unit FROM DateCodeUsesPrepList
          WHERE dateCodeId = ${label}.id AND active = 1 ORDER BY createTime DESC, id LIMIT 1)`,
      ),
      unitsOnHand: expression(
        (label) =>
          sql`(SELECT unitsOnHand FROM DateCodeOnHand WHERE dateCodeId = ${label}.id AND active = 1)`,
      ),
      countedTimestamp: expression(
        (label) =>
          sql`(SELECT updateTime FROM DateCodeOnHand
            WHERE dateCodeId = ${label}.id AND active = 1 AND unitsOnHand IS NOT NULL)`,
      ),
      location: reference("locationId"),
      company: reference("companyId"),
      // Most labels share one of few templates, which are long.
      template: related(
        (label, template) => sql`${template}.parentId = ${label}.parentTemplateId AND ${template}.active = 1`,
        { order: { createTime: "DESC" }, required: true, repeats: true },
      ),
      category: reference("dateCodeCategoryId"),
      categories: related(
        (label, category) => sql`${category}.active = 1 AND ${category}.id IN (${categoriesOf(label)})`,
        { order: { name: "ASC" } },
      ),
      printCount,
      imageFile: reference("imageFileId"),
      autoPrintOnAptCompleted: column("autoPrintOnAptCompleted", (value) => value === 1 || value === true),
      product: reference("productId"),
    },
  },
  LabelCategory: {
    table: "DateCodeCategory",
    fields: {
      ...common,
      location: reference("locationId"),
      company: reference("companyId"),
      labels: children("dateCodeCategoryId", { order: { productName: "ASC" } }),
      labelBatches: children("categoryId", { order: { name: "ASC" } }),
    },
  },
  LabelTemplate: {
    table: "DateCodeTemplate",
    fields: {
      ...common,
      parentId: column("parentId", (id) => (id === null ? null : toGlobalId("LabelTemplate", String(id)))),
      data: column("template"),
      glyphor: column("glyphorVersion"),
      background: reference("backgroundId"),
      media: related(
        (template, media) => sql`${media}.parentId = ${template}.labelMediaParentId AND ${media}.active = 1`,
        { order: { createTime: "DESC" } },
      ),
    },
  },
  LabelBackground: {
    table: "DateCodeBackground",
    rawId: true,
    fields: { ...common, file: reference("fileId"), location: reference("locationId") },
  },
  LabelBatch: {
    table: "DateCodeBatch",
    rawId: true,
    fields: {
      ...common,
      location: reference("locationId"),
      company: reference("companyId"),
      category: reference("categoryId"),
      labels: linked("DateCodeBatchHasDateCode", "batchId", "dateCodeId", "1", { linkOrder: "printOrder" }),
      printCollated: column("collated"),
    },
  },
  LabelOptionSet: {
    table: "LabelOptionSet",
    fields: {
      ...common,
      options: children("optionSetId", { order: { createTime: "ASC" } }),
    },
  },
  LabelOption: { table: "LabelOption", fields: common },
  PrepList: {
    table: "PrepList",
    rows: activeRows("PrepList"),
    fields: {
      ...common,
      // Not `children`, which would be optional: a prep list without a whole formula is left out.
      formulas: related((prepList, formula) => sql`${formula}.prepListId = ${prepList}.id`, {
        order: { sortOrder: "ASC" },
      }),
      location: reference("locationId"),
    },
  },
  PrepListFormula: {
    table: "PrepListFormula",
    rows: activeRows("PrepListFormula"),
    fields: {
      ...common,
      label: reference("dateCodeId"),
      location: reference("locationId"),
      company: reference("companyId"),
    },
  },
} satisfies Record<string, TypeMapping>;
