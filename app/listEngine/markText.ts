import { t } from "../core/translator";
import { isCarriedMark } from "./itemsBelow";

export interface MarkedItem {
  readonly completionTimestamp?: number | null;
  readonly updateTimestamp?: number | null;
  readonly itemTemplate?: { readonly naType?: string | null } | null;
}

export interface ListOfMark {
  readonly completionTimestamp?: number | null;
  readonly sourceItemResult?: MarkedItem | null;
}

/**
 * Whether nobody chose a mark for the item: it was open when its list was submitted, or when the section above was marked as
 * not applicable.
 */
function isSkipped(
  { completionTimestamp, updateTimestamp }: MarkedItem,
  list: ListOfMark | null | undefined,
): boolean {
  const mark = { isMarkedNA: 1, updateTime: updateTimestamp, completionTime: completionTimestamp };
  return (
    isCarriedMark(mark) &&
    (completionTimestamp === list?.completionTimestamp ||
      list?.sourceItemResult?.itemTemplate?.naType === "NA")
  );
}

/** What stands in place of an answer where none applies. "Out of order" is something that a person says. */
export const getMarkText = (item: MarkedItem, list: ListOfMark | null | undefined): string =>
  item.itemTemplate?.naType === "OUT_OF_ORDER" && !isSkipped(item, list) ? t("Out of order") : t("N/A");
