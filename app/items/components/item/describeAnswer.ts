import { getFullName } from "../../../core/text/names";
import { fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";

interface Person {
  readonly id: string;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
}

interface AnsweredItem {
  readonly completionTimestamp?: number | null;
  readonly systemRecorded?: boolean | null;
  /** Null when the person is no longer in the database. */
  readonly person?: Person | null;
  readonly itemAssignment?: { readonly assignedPerson?: Person | null } | null;
}

/** Says who answered an item and when, or for whom somebody else did. */
export const describeAnswer = (
  { completionTimestamp, systemRecorded, person, itemAssignment }: AnsweredItem,
  listAssignee?: Person | null,
): string => {
  const time = fromSeconds(completionTimestamp ?? 0).format("MMM D, YYYY h:mma");
  if (systemRecorded) return `${t("System Value")} - ${time}`;
  const assignee = itemAssignment?.assignedPerson ?? listAssignee;
  if (assignee && assignee.id !== person?.id) return `${t("Completed For")}: ${getFullName(assignee)}`;
  return `${person ? getFullName(person) : t("Inactive Person")} - ${time}`;
};
