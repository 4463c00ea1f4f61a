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

/** Whether the item is hidden because one of its conditions is not met. */
export const isItemHidden = ({ isDisplayed }: { readonly isDisplayed?: boolean | null }): boolean =>
  isDisplayed === false;
