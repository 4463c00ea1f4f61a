/*
 * Picks the one field of an item result that holds its answer, according to the item's type.
 * Choices and photos may yield a list instead of a single value, so callers have to handle both.
 */
import { FormulaOutputFormat } from "../../database/entities/itemTemplates";
import { ITEM_TYPES } from "../itemTypes";

interface Identified {
  readonly id: string;
}

/** The fields of an item result that hold its answer, as screens query them. */
export interface AnsweredItem {
  readonly resultDouble?: number | null;
  readonly resultText?: string | null;
  readonly resultPerson?: Identified | null;
  readonly resultItemOption?: Identified | null;
  readonly resultItemOptions?: readonly unknown[] | null;
  readonly resultCompanyFile?: { readonly fileURI?: string | null } | null;
  readonly resultCompanyFiles?: readonly unknown[] | null;
  readonly itemTemplate?: {
    readonly isMultiResult?: boolean | null;
    readonly formulaOutputFormat?: string | null;
  } | null;
}

/** What stands for the answer, by the item's type. */
export function getResultValueByType(
  itemType: string | null | undefined,
  itemResult: AnsweredItem,
): string | number | readonly unknown[] | null | undefined {
  const { itemTemplate } = itemResult;
  switch (itemType) {
    case ITEM_TYPES.EMPLOYEE:
      return itemResult.resultPerson?.id;
    case ITEM_TYPES.MULTIPLE_CHOICE:
      // Several choices come back as the option objects, a single one as just its id.
      return itemTemplate?.isMultiResult ? itemResult.resultItemOptions : itemResult.resultItemOption?.id;
    case ITEM_TYPES.PHOTO:
      // The single file wins, and the list is used only when that file has no URI.
      return itemResult.resultCompanyFile?.fileURI ?? itemResult.resultCompanyFiles;
    case ITEM_TYPES.SHORT_ENTRY:
    case ITEM_TYPES.FREE_RESPONSE:
    case ITEM_TYPES.SIGNATURE:
      return itemResult.resultText;
    case ITEM_TYPES.FORMULA:
      return itemTemplate?.formulaOutputFormat === FormulaOutputFormat.Text
        ? itemResult.resultText
        : itemResult.resultDouble;
    default:
      // Types not named above, and a missing type, are read as numbers. An answer of 0 is returned
      // as 0, so test for null rather than truthiness.
      return itemResult.resultDouble;
  }
}
