import { Text } from "../../../components";
import { t } from "../../../core/translator";
import { StatusCard } from "../../components/StatusCard";
import { ScheduleEventRequestStatusType as Status } from "../../enums";

/** Why a manager can't decide on requests with these statuses. */
const UNDECIDABLE: Readonly<Record<string, () => string>> = {
  [Status.PENDING_ACCEPTANCE]: () => t("The coworker has not agreed yet."),
  [Status.CANCELED]: () => t("This request was withdrawn."),
  [Status.REJECTED]: () => t("The coworker has said no."),
};

interface Props {
  readonly request: {
    readonly status?: string | null;
    readonly approver?: { readonly firstName?: string | null } | null;
    readonly approverReason?: string | null;
    readonly approvedTimestamp?: number | null;
  };
}

/** How a request ended that a manager has opened. Nothing while it waits for a decision. */
export const RequestOutcome = ({ request }: Props) => {
  const { status, approver, approverReason, approvedTimestamp } = request;
  if (status === Status.PENDING_APPROVAL) return null;
  const reason = UNDECIDABLE[status ?? ""]?.();
  if (reason !== undefined) return <Text variant="subtitle1">{reason}</Text>;
  return (
    <StatusCard
      status={status}
      approverName={approver?.firstName}
      approvedReason={approverReason}
      timeOfDecision={approvedTimestamp}
    />
  );
};
