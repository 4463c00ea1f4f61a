import type { AppTheme, IconName } from "../../components";
import { t } from "../../core/translator";
import { ScheduleEventRequestStatusType as Status } from "../enums";
import { isRequestPending } from "../model/shiftStatus";

// How the rows of requests show what has become of them.

type RequestStatus = string | null | undefined;

export const getBadgeIconName = (status: RequestStatus): IconName => {
  if (status === Status.APPROVED) return "thumb-up";
  if (status === Status.DENIED || status === Status.REJECTED) return "thumb-down";
  return isRequestPending({ status }) ? "clock" : "close";
};

/** Readable as a text, and behind an icon in the colour of the surface. */
export const getSubtitleColor = (status: RequestStatus, { colors }: AppTheme): string => {
  if (status === Status.APPROVED) return colors.secondary;
  if (status === Status.DENIED || status === Status.REJECTED) return colors.error;
  return isRequestPending({ status }) ? colors.primary : colors.textMuted;
};
export const getBadgeIconBackgroundColor = getSubtitleColor;

export const getSubtitleForTimeOff = (status: RequestStatus): string => {
  switch (status) {
    case Status.APPROVED:
      return t("Time off approved");
    case Status.DENIED:
      return t("Time off denied");
    case Status.CANCELED:
      return t("Time off canceled");
    default:
      return t("Wants time off");
  }
};
