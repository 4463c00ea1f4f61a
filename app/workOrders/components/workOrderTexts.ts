import { t } from "../../core/translator";
import { formatCalendarTime } from "../../lists/components/listTimes";

interface Referenced {
  readonly referenceId?: string | null;
  readonly template?: { readonly referenceName?: string | null } | null;
}

/** By which people call a work order: "REP-118". Empty until the server has given it a number. */
export const getInstanceReferenceNumber = ({ referenceId, template }: Referenced): string =>
  referenceId ? [template?.referenceName, referenceId].filter(Boolean).join("-") : "";

export const describeClosing = (completionTimestamp: number): string =>
  t("Closed: %{dateTime}", { dateTime: formatCalendarTime(completionTimestamp) });
