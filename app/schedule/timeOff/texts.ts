import { fromSeconds, now } from "../../core/time";
import { t } from "../../core/translator";
import { LAST_MINUTE, LAST_SECOND, NUM_HOURS_IN_DAY } from "../constants";

const SECONDS_IN_HOUR = 3600;

/** The latest end that can be chosen. */
export const getLatestEnd = (): number => now().add(1, "year").startOf("day").unix();

/** The length of a span: "2 days 7.5 hours off". Empty while the end is before the start. */
export const getTimeOffString = (startTimestamp?: number | null, endTimestamp?: number | null): string => {
  if (!startTimestamp || !endTimestamp || startTimestamp === endTimestamp) return t("0 hours off");
  const end = fromSeconds(endTimestamp);
  const isLastSecond = end.minute() === LAST_MINUTE && end.second() === LAST_SECOND;
  const hours = (endTimestamp + (isLastSecond ? 1 : 0) - startTimestamp) / SECONDS_IN_HOUR;
  if (hours <= 0) return "";
  const daysOff = Math.floor(hours / NUM_HOURS_IN_DAY);
  const hoursOff = Math.round((hours % NUM_HOURS_IN_DAY) * 100) / 100;
  const values = { daysOff, hoursOff };
  if (daysOff === 0)
    return hoursOff === 1 ? t("%{hoursOff} hour off", values) : t("%{hoursOff} hours off", values);
  if (hoursOff === 0)
    return daysOff === 1 ? t("%{daysOff} day off", values) : t("%{daysOff} days off", values);
  if (daysOff === 1) {
    return hoursOff === 1
      ? t("%{daysOff} day %{hoursOff} hour off", values)
      : t("%{daysOff} day %{hoursOff} hours off", values);
  }
  return hoursOff === 1
    ? t("%{daysOff} days %{hoursOff} hour off", values)
    : t("%{daysOff} days %{hoursOff} hours off", values);
};

type Person = { readonly firstName?: string | null } | null | undefined;

interface Reasons {
  readonly submitter: Person;
  readonly submitterReason: string | null | undefined;
  readonly approver: Person;
  readonly approverReason: string | null | undefined;
}

/** The reasons of whoever asked and of the manager. */
export const getTimeOffReason = ({ submitter, submitterReason, approver, approverReason }: Reasons): string =>
  [
    submitter && submitterReason && `${submitter.firstName}: ${submitterReason}\n`,
    approver && approverReason && `${approver.firstName || t("Manager")}: ${approverReason}`,
  ]
    .filter(Boolean)
    .join("");

export const getTimeOffQuickReasonOptions = (): readonly string[] => [
  t("Travel"),
  t("Family"),
  t("Sports"),
  t("School event"),
  t("Work, other job"),
];
