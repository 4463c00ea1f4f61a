import { t } from "../../core/translator";
import { formatCalendarTime } from "../../lists/components/listTimes";

interface Referenced {
  readonly referenceId?: string | null;
  readonly template?: { readonly referenceName?: string | null } | null;
}

/** The number by which people call a work order, such as "REP-118". Empty until the server has given one. */
export const getInstanceReferenceNumber = ({ referenceId, template }: Referenced): string =>
  referenceId ? [template?.referenceName, referenceId].filter(Boolean).join("-") : "";

export const describeClosing = (completionTimestamp: number): string =>
  t("Closed: %{dateTime}", { dateTime: formatCalendarTime(completionTimestamp) });
