import { checkIsReadOnlyType } from "./itemChecks";
import type { RuledItem } from "./types";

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
