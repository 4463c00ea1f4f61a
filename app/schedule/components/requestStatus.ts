/*
 * Picks the icon, colour and wording that stand for the status of a request. Each function is a
 * plain lookup on the status, without state. Decided statuses are matched by name, and whatever
 * remains is split by isRequestPending or falls to a default, so a missing status gets an answer
 * too.
 */
import type { AppTheme, IconName } from "../../components";
import { t } from "../../core/translator";
import { ScheduleEventRequestStatusType as Status } from "../enums";
import { isRequestPending } from "../model/shiftStatus";

// How rows of requests show their status.

type RequestStatus = string | null | undefined;

export const getBadgeIconName = (status: RequestStatus): IconName => {
  if (status === Status.APPROVED) return "thumb-up";
  if (status === Status.DENIED || status === Status.REJECTED) return "thumb-down";
  return isRequestPending({ status }) ? "clock" : "close";
};

/** Dark enough for a text, and as the ground of an icon in the colour of the surface. */
export const getSubtitleColor = (status: RequestStatus, { colors }: AppTheme): string => {
  if (status === Status.APPROVED) return colors.secondary;
  if (status === Status.DENIED || status === Status.REJECTED) return colors.error;
  return isRequestPending({ status }) ? colors.primary : colors.textMuted;
};
/**
 * One function under two names, so the icon's ground and the subtitle can't drift apart in colour.
 */
export const getBadgeIconBackgroundColor = getSubtitleColor;

export const getSubtitleForTimeOff = (status: RequestStatus): string => {
  switch (status) {
    case Status.APPROVED:
      return t("Time off approved");
    case Status.DENIED:
      return t("Time off denied");
    case Status.CANCELED:
      return t("Time off canceled");
    // Both pending statuses end here, as does a missing one.
    default:
      return t("Wants time off");
  }
};
