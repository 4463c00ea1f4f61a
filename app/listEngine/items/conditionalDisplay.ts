import { checkIsReadOnlyType } from "./itemChecks";
import type { RuledItem } from "./types";

/** The two ways in which a checklist shows an item. */
export const ITEM_RESULT_VIEW_STATES = { DEFAULT: "DEFAULT", HIDDEN: "HIDDEN" } as const;

interface ConditionalItem extends Pick<RuledItem, "completionTimestamp" | "itemTemplate"> {
  readonly isDisplayed?: boolean | null;
  readonly systemRecorded?: boolean | null;
}

/** Another answer to the item could hide items that somebody has answered. */
export const isBlockingConditionalDisplayTrigger = ({
  conditionalItems,
}: {
  /** The items that the item's answer shows or hides. */
  readonly conditionalItems?: readonly (ConditionalItem | null | undefined)[] | null;
}): boolean =>
  (conditionalItems ?? []).some(
    (item) =>
      item?.isDisplayed &&
      item.completionTimestamp != null &&
      !item.systemRecorded &&
      !checkIsReadOnlyType(item),
  );
