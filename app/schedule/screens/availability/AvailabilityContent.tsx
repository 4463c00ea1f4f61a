/*
 * Lays out one availability item from top to bottom: the decision, the locations, the dates and
 * the summary. Weeks and exceptions share this layout and differ in what the summary card gets.
 */
import { t } from "../../../core/translator";
import type { AvailabilityExceptionItem, AvailabilityGroupItem } from "../../availability/records";
import { AvailabilitySummaryCard } from "../../components/availability/AvailabilitySummaryCard";
import { RequestLocations } from "../../components/RequestLocations";
import { StatusCard } from "../../components/StatusCard";
import { DateSection } from "./DateSection";

interface Props {
  readonly item: AvailabilityGroupItem | AvailabilityExceptionItem;
  readonly allowPreferred: boolean;
  readonly dayStartHour: number;
}

/** All that a week or an exception says, and how it stands. */
export const AvailabilityContent = ({ item, ...rules }: Props) => {
  // Null in `endTimestamp` leaves out the section for the end, while 0 would still show one.
  const { status, startTimestamp, endTimestamp, weekAvailability } = item;
  // The presence of `exceptionWeekFrequency` marks an exception. The card then gets the item
  // itself as a list of one, and otherwise the hours of the week.
  const hours = "exceptionWeekFrequency" in item ? { exceptions: [item] } : { weekAvailability };
  return (
    <>
      <StatusCard
        status={status}
        approverName={item.approver?.firstName}
        approvedReason={item.approverReason}
        timeOfDecision={item.approvedTimestamp}
      />
      <RequestLocations locations={item.locations} />
      <DateSection title={t("Starts on")} timestamp={startTimestamp} />
      {endTimestamp !== null && <DateSection title={t("Ends on")} timestamp={endTimestamp} />}
      <AvailabilitySummaryCard {...rules} {...hours} status={status} startTimestamp={startTimestamp} />
    </>
  );
};
