import { CORRECTIVE_ACTION_STATUSES, type CorrectiveActionStatus, pendingStatuses } from "../constants";
import { ITEM_TYPES } from "../itemTypes";
import { getRules } from "./rules";
import type { RuledItem } from "./types";

const READ_ONLY_TYPES: readonly string[] = [ITEM_TYPES.SUBTITLE, ITEM_TYPES.TEXT, ITEM_TYPES.FORMULA];

/** Items that nobody answers. */
export const checkIsReadOnlyType = ({ itemTemplate }: Pick<RuledItem, "itemTemplate">): boolean =>
  READ_ONLY_TYPES.includes(itemTemplate?.type ?? "");

export const getCorrectiveActionStatus = (itemResult: RuledItem): CorrectiveActionStatus =>
  getRules(itemResult).createCorrectiveActionListInstance?.status ?? CORRECTIVE_ACTION_STATUSES.NONE;

export const checkHasPendingCorrectiveAction = (itemResult: RuledItem): boolean =>
  pendingStatuses.includes(getCorrectiveActionStatus(itemResult));

/** Changing the answer puts another person's answer on record. */
export const isAuditing = (
  person: { readonly id?: string | null } | null | undefined,
  authedPersonId: string | null | undefined,
): boolean => Boolean(person?.id && authedPersonId && person.id !== authedPersonId);

/** A condition of the item is not met. */
export const isItemHidden = ({ isDisplayed }: { readonly isDisplayed?: boolean | null }): boolean =>
  isDisplayed === false;
