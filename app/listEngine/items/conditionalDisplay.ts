import { checkIsReadOnlyType } from "./itemChecks";
import type { RuledItem } from "./types";

interface ConditionalItem extends Pick<RuledItem, "completionTimestamp" | "itemTemplate"> {
  readonly isDisplayed?: boolean | null;
  readonly systemRecorded?: boolean | null;
}

/** Whether a new answer could hide items that somebody has completed. */
export const isBlockingConditionalDisplayTrigger = ({
  conditionalItems,
}: {
  /** The items that are shown or hidden by this one's answer. */
  readonly conditionalItems?: readonly (ConditionalItem | null | undefined)[] | null;
}): boolean =>
  (conditionalItems ?? []).some(
    (item) =>
      item?.isDisplayed &&
      item.completionTimestamp != null &&
      !item.systemRecorded &&
      !checkIsReadOnlyType(item),
  );
