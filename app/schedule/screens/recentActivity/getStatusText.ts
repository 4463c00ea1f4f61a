/*
 * Words the status of a request in a long form, with names, and a short one. The same status can
 * read differently for the one who asked and the one who was asked, so the flags decide between
 * "you" and a name.
 */
import { t } from "../../../core/translator";
import { ScheduleEventRequestStatusType } from "../../enums";

export interface ShortOrLong {
  readonly long: string;
  readonly short: string;
}

type Name = string | null | undefined;

interface Request {
  readonly status: string | null | undefined;
  readonly wasRequestedByMe: boolean;
  readonly wasCanceledByMe: boolean;
  // All names are first names.
  readonly cancelerName: Name;
  readonly coworkerName: Name;
  readonly managerName: Name;
}

/** The status of a request, for somebody who takes part in it. */
export const getStatusText = ({
  status,
  wasRequestedByMe,
  wasCanceledByMe,
  cancelerName,
  coworkerName,
  managerName,
}: Request): ShortOrLong => {
  // An empty first name falls back to the general words as well as a missing one, so no sentence
  // is left with a gap.
  const manager = { name: managerName || t("a schedule manager") };
  const coworker = { name: coworkerName || t("a coworker") };
  switch (status) {
    case ScheduleEventRequestStatusType.APPROVED:
      return { long: t("Approved by %{name}", manager), short: t("Approved") };
    case ScheduleEventRequestStatusType.DENIED:
      return { long: t("Denied by %{name}", manager), short: t("Denied") };
    case ScheduleEventRequestStatusType.CANCELED: {
      // Without a known canceler the long text is the short one, "Canceled", rather than a guess
      // at who did it.
      const name = wasCanceledByMe ? t("you") : cancelerName;
      const short = t("Canceled");
      return { long: name ? t("Canceled by %{name}", { name }) : short, short };
    }
    case ScheduleEventRequestStatusType.REJECTED:
      return {
        long: t("Rejected by %{name}", wasRequestedByMe ? coworker : { name: t("you") }),
        short: t("Rejected"),
      };
    case ScheduleEventRequestStatusType.PENDING_ACCEPTANCE:
      // If Ana asked Ben, she reads "Waiting on Ben's decision" and he reads "Ready for your
      // decision".
      return wasRequestedByMe
        ? { long: t("Waiting on %{name}'s decision", coworker), short: t("Waiting on %{name}", coworker) }
        : { long: t("Ready for your decision"), short: t("Ready for you") };
    case ScheduleEventRequestStatusType.PENDING_APPROVAL:
      return { long: t("Waiting on manager decision"), short: t("Waiting on manager") };
    // A missing or unlisted status gives empty texts, not an error.
    default:
      return { long: "", short: "" };
  }
};
