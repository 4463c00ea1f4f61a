import { CORRECTIVE_ACTION_STATUSES, type CorrectiveActionStatus, pendingStatuses } from "../constants";
import { ITEM_TYPES } from "../itemTypes";
import { getRules } from "./rules";
import type { RuledItem } from "./types";

const READ_ONLY_TYPES: readonly string[] = [ITEM_TYPES.SUBTITLE, ITEM_TYPES.TEXT, ITEM_TYPES.FORMULA];

/** Whether nobody answers this type of item. */
export const checkIsReadOnlyType = ({ itemTemplate }: Pick<RuledItem, "itemTemplate">): boolean =>
  READ_ONLY_TYPES.includes(itemTemplate?.type ?? "");

export const getCorrectiveActionStatus = (itemResult: RuledItem): CorrectiveActionStatus =>
  getRules(itemResult).createCorrectiveActionListInstance?.status ?? CORRECTIVE_ACTION_STATUSES.NONE;

export const checkHasPendingCorrectiveAction = (itemResult: RuledItem): boolean =>
  pendingStatuses.includes(getCorrectiveActionStatus(itemResult));

/** Whether a change would replace another person's answer, which needs a reason. */
export const isAuditing = (
  person: { readonly id?: string | null } | null | undefined,
  authedPersonId: string | null | undefined,
): boolean => Boolean(person?.id && authedPersonId && person.id !== authedPersonId);

/** Whether the item has an answer. What was carried over from an earlier list is none. */
export const isAnswered = ({
  completionTimestamp,
  systemRecorded,
}: Pick<RuledItem, "completionTimestamp" | "systemRecorded">): boolean =>
  completionTimestamp != null && !systemRecorded;

/** Whether nothing is measured there by itself: the item has an answer, or is out of order since an earlier list. */
export const isSettled = (
  item: Pick<RuledItem, "completionTimestamp" | "systemRecorded" | "isMarkedNA">,
): boolean => isAnswered(item) || item.isMarkedNA === true;

/** Whether the item is hidden because one of its conditions is not met. */
export const isItemHidden = ({ isDisplayed }: { readonly isDisplayed?: boolean | null }): boolean =>
  isDisplayed === false;
