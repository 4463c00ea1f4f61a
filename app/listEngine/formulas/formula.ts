import { parse, round, type Value, writeNumber } from "../../core/expression";
import { toGlobalId } from "../../core/globalId";
import { FormulaOutputFormat, ItemType } from "../../database/entities/itemTemplates";

/** The fields of an item that formulas need. */
export interface FormulaRow {
  readonly itemTemplateParentId: string | null;
  /** As stored in `ItemTemplate.type`. */
  readonly itemTemplateType: number | null;
  readonly resultDouble: number | null;
  readonly resultFormula: string | null;
  readonly formulaOutputFormat: string | null;
  readonly isDisplayed: number | null;
}

/** An item in a formula: the global id that all versions of the item share, in braces. */
const PLACEHOLDER = /\{\s*.\w+\s*\}/g;

const parseItemTemplateParentId = (placeholder: string): string => placeholder.slice(1, -1).trim();

/** The items of one list by the ids that stand in formulas. */
type FormulaRows = ReadonlyMap<string, FormulaRow>;

export function byPlaceholder(rows: readonly FormulaRow[]): FormulaRows {
  const named = new Map<string, FormulaRow>();
  for (const row of rows) {
    const id = toGlobalId("ItemTemplate", row.itemTemplateParentId ?? "");
    if (!named.has(id)) named.set(id, row);
  }
  return named;
}

/**
 * The result of a formula. Everything without a value counts as 0: an open item, a hidden or unreadable formula, and
 * one that needs its own result.
 */
function calculateResult(row: FormulaRow, rows: FormulaRows, above: readonly FormulaRow[] = []): Value {
  const { resultFormula, formulaOutputFormat } = row;
  if (row.isDisplayed === 0 || resultFormula === null || above.includes(row)) return 0;
  const valueOf = (placeholder: string): Value => {
    const found = rows.get(parseItemTemplateParentId(placeholder));
    if (found?.itemTemplateType === ItemType.Formula) return calculateResult(found, rows, [...above, row]);
    return found?.resultDouble ?? 0;
  };
  const { result } = parse(resultFormula.replace(PLACEHOLDER, (placeholder) => String(valueOf(placeholder))));
  if (result === null) return 0;
  if (formulaOutputFormat !== FormulaOutputFormat.Number) return result;
  return typeof result === "number" ? round(result, 2) : 0;
}

interface FormulaResult {
  readonly completionTime: number;
  readonly systemRecorded: number;
  readonly updateTime: number;
  readonly isMarkedNA: number;
  readonly resultDouble?: number | null;
  readonly resultText?: string | null;
}

/** The columns for a formula's result. A hidden formula is complete, too, but without a value. */
export function formulaResult(row: FormulaRow, rows: FormulaRows, time: number): FormulaResult {
  const value = row.isDisplayed === 0 ? null : calculateResult(row, rows);
  const isNumber = typeof value === "number" && Number.isFinite(value);
  return {
    completionTime: time,
    systemRecorded: 1,
    updateTime: time,
    // It may have been marked together with its section, of which something is answered now.
    isMarkedNA: 0,
    ...(row.formulaOutputFormat === FormulaOutputFormat.Text
      ? { resultText: isNumber ? writeNumber(value) : value === null ? null : String(value) }
      : { resultDouble: value === null || isNumber ? value : 0 }),
  };
}
