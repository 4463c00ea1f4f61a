import { toGlobalId } from "../../core/globalId";
import { dbManager, type RowOf } from "../../database";
import type { ItemResult as ItemResultTable } from "../../database/entities/itemResults";
import { byPlaceholder, formulaResult } from "../formulas/formula";
import type { ItemToCreate } from "./templateTree";

// What a new list takes over from the ones before it.

/** The last value at each of these places. Null means "out of order". */
export async function readSavedValues(paths: readonly string[]): Promise<ReadonlyMap<string, number | null>> {
  if (paths.length === 0) return new Map();
  const rows = await dbManager.runReadQuery(
    `SELECT itemTemplatePath, lastRecordedValue, active FROM ItemTemplateSavedValue
      WHERE itemTemplatePath IN (SELECT value FROM json_each(?)) ORDER BY updateTime, active`,
    [JSON.stringify(paths)],
  );
  // Where several devices have stored a value for one place, the latest comes last, and alone is left here.
  const latest = new Map(rows.map((row) => [String(row.itemTemplatePath), row]));
  return new Map(
    [...latest]
      .filter(([, { active }]) => active === 1)
      .map(([path, { lastRecordedValue }]) => [path, lastRecordedValue as number | null]),
  );
}

export type NewResult = Partial<RowOf<typeof ItemResultTable>>;

export interface CreatedItem {
  readonly item: ItemToCreate;
  readonly result: NewResult;
  readonly isCarriedOver: boolean;
}

/** Answers formulas that use a carried-over value, since they have a result from the start. */
export function answerFormulas(created: readonly CreatedItem[], time: number): readonly NewResult[] {
  const carriedOver = created
    .filter(({ isCarriedOver }) => isCarriedOver)
    .map(({ item }) => toGlobalId("ItemTemplate", item.parentId));
  const rows = created.map(({ item, result }) => ({
    itemTemplateParentId: item.parentId,
    itemTemplateType: item.type,
    resultDouble: result.resultDouble ?? null,
    resultFormula: item.resultFormula,
    formulaOutputFormat: item.formulaOutputFormat,
    isDisplayed: result.isDisplayed ?? null,
  }));
  const named = carriedOver.length > 0 ? byPlaceholder(rows) : new Map();
  return created.map(({ result }, at) => {
    const row = rows[at];
    const isAnswered = carriedOver.some((id) => row?.resultFormula?.includes(id));
    return row && isAnswered ? { ...result, ...formulaResult(row, named, time) } : result;
  });
}
