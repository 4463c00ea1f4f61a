import { checkIsReadOnlyType, isAnswered } from "./itemChecks";
import type { RuledItem } from "./types";

interface ConditionalItem extends Pick<RuledItem, "completionTimestamp" | "systemRecorded" | "itemTemplate"> {
  readonly isDisplayed?: boolean | null;
}

/** Whether a new answer could hide items that somebody has completed. */
export const isBlockingConditionalDisplayTrigger = ({
  conditionalItems,
}: {
  /** The items that are shown or hidden by this one's answer. */
  readonly conditionalItems?: readonly (ConditionalItem | null | undefined)[] | null;
}): boolean =>
  (conditionalItems ?? []).some(
    (item) => item?.isDisplayed && isAnswered(item) && !checkIsReadOnlyType(item),
  );
