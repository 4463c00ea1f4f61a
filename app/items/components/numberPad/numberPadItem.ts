/*
 * Joins what measuring, saving and the rules of a list ask of an item into one type, so that one
 * object can be handed to all three.
 */
import type { RuledItem } from "../../../listEngine/items";
import type { getTexts } from "../../../listEngine/kit/texts";
import type { getRangesForItemTemplate, MeasuredItem } from "../../../listEngine/measurement";
import type { ChangedItem } from "../../saving/types";

/** An item result that is answered with a number, as screens query it. */
export type NumberPadItem = MeasuredItem &
  Omit<ChangedItem, "itemTemplate"> &
  Omit<RuledItem, "itemTemplate"> & {
    readonly isDisplayed?: boolean | null;
    /**
     * ChangedItem's own template is left out altogether, while the needs of the other two must be
     * met by one and the same template.
     */
    readonly itemTemplate?:
      | (MeasuredItem["itemTemplate"] &
          RuledItem["itemTemplate"] & {
            readonly text?: string | null;
            readonly localizedTexts?: Parameters<typeof getTexts>[1];
            readonly isRequired?: boolean | null;
          } & Parameters<typeof getRangesForItemTemplate>[0])
      | null;
  };
