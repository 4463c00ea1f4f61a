/*
 * Builds SQL that creates or restores the utility labels, their category, their templates and the
 * links between them. `populateUtilityLabels` assembles the rows and `write` turns the rows of
 * each table into one upsert. Fixed ids make repeated runs meet the same rows, and a comparison of
 * the columns leaves equal rows alone. Nothing is executed here: the caller gets the statements
 * and runs them in order.
 */
import {
  CUSTOM_LABEL_ID,
  DATE_UTILITY_ID,
  UTILITY_LABEL_IDS,
  UTILITY_LABELS_SIZE,
} from "../../core/equipment";
import { getId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { quoteName, quoteNames } from "../../database/sql";
import type { SqlStatement } from "../../platform/sqlite";
import * as documents from "./documents";

/** The name by which screens recognise the category. */
export const UTILITY_CATEGORY_NAME = "Utility Labels";
/**
 * Has to stay the same between starts, or the upsert would add a second category instead of
 * finding the first. It is 31 zeros and a 7.
 */
const CATEGORY_ID = "7".padStart(32, "0");

type Row = Readonly<Record<string, string | number | null>> & { readonly id: string };

/** Writes only rows that are missing or different, since this runs at every start. */
function write(tableName: string, rows: readonly [Row, ...Row[]]): SqlStatement {
  // The first row decides the columns, so all rows of a call need the same keys. A key that a
  // later row lacks is written as NULL, and an extra one is dropped.
  const now = nowInSeconds();
  const names = Object.keys(rows[0]);
  // `id` finds the row and never changes. `createTime` is absent too, so an update keeps the
  // original one.
  const changing = names.filter((name) => name !== "id").map(quoteName);
  const values = [...names, "createTime", "updateTime"].map((_, at) => `value ->> ${at}`);
  // All rows travel as one JSON parameter, each an array whose positions match `values`. `WHERE 1`
  // keeps SQLite from reading `ON CONFLICT` as the condition of a join. `IS NOT` treats NULL as a
  // comparable value, and if no column differs the row keeps its `updateTime`.
  return [
    `INSERT INTO ${quoteName(tableName)} (${quoteNames([...names, "createTime", "updateTime"])})
      SELECT ${values.join(", ")} FROM json_each(?) WHERE 1
      ON CONFLICT (id) DO UPDATE
        SET updateTime = excluded.updateTime, ${changing.map((name) => `${name} = excluded.${name}`).join(", ")}
        WHERE ${changing.map((name) => `${name} IS NOT excluded.${name}`).join(" OR ")}`,
    [JSON.stringify(rows.map((row) => [...names.map((name) => row[name]), now, now]))],
  ];
}

/**
 * Each template is its own parent. Width and height take the shared negative size, which marks
 * that the paper decides.
 */
const template = (id: string, name: string, document: string, templateVars: string): Row => ({
  id,
  parentId: id,
  name,
  template: document,
  templateVars,
  width: UTILITY_LABELS_SIZE,
  height: UTILITY_LABELS_SIZE,
  active: 1,
});

const TRI_LANGUAGE = "tri-language-template";
export const TRI_DURATION_TEMPLATE_ID = "tri-duration-template";
const WRAPPED_NAME = "wrapped-name-template";

/**
 * Reuses the label's id for the link, which works because each label is in just this one category.
 * A repeated start thus meets the same link.
 */
const linkOf = (dateCodeId: string): Row => ({
  id: dateCodeId,
  dateCodeId,
  dateCodeCategoryId: CATEGORY_ID,
  active: 1,
});

/** Statements that write the labels of every location, for one transaction. */
export function populateUtilityLabels(locationId: string, companyId: string): readonly SqlStatement[] {
  const place = { locationId, companyId, active: 1 };
  // `getId` turns the global id into the one stored in the table. `parentTemplateId` has to be the
  // id of a template written below.
  const label = (
    globalId: string | undefined,
    productName: string,
    parentTemplateId: string,
    vars: string,
  ) => ({
    id: getId(globalId) ?? "",
    productName,
    parentTemplateId,
    templateVars: vars,
    dateCodeCategoryId: CATEGORY_ID,
    ...place,
  });
  // Taken by position, so the allergy label has to come first in `UTILITY_LABEL_IDS` and the "Use
  // First" label second.
  const [allergyId, useFirstId] = UTILITY_LABEL_IDS;
  const labels = [
    label(allergyId, "Allergy Alert", TRI_LANGUAGE, documents.allergyTemplateVars),
    label(useFirstId, "Use First", TRI_LANGUAGE, documents.useFirstTemplateVars),
    label(DATE_UTILITY_ID, "Date...", TRI_DURATION_TEMPLATE_ID, documents.dateTemplateVars),
    label(CUSTOM_LABEL_ID, "Custom text...", WRAPPED_NAME, documents.customTemplateVars),
  ] as const;
  // Templates and category come before the labels that refer to them, and the links come last. The
  // first link is written out because `write` demands at least one row, which the type of a mapped
  // array can't promise.
  return [
    write("DateCodeTemplate", [
      template(
        TRI_LANGUAGE,
        "Three languages",
        documents.triLanguageTemplate,
        documents.triLanguageTemplateVars,
      ),
      template(
        TRI_DURATION_TEMPLATE_ID,
        "Date and time",
        documents.triDurationTemplate,
        documents.triDurationTemplateVars,
      ),
      template(WRAPPED_NAME, "Name", documents.wrappedNameTemplate, documents.wrappedNameTemplateVars),
    ]),
    write("DateCodeCategory", [{ id: CATEGORY_ID, name: UTILITY_CATEGORY_NAME, color: "607D8B", ...place }]),
    write("DateCode", labels),
    write("DateCodeHasCategory", [linkOf(labels[0].id), ...labels.slice(1).map(({ id }) => linkOf(id))]),
  ];
}
