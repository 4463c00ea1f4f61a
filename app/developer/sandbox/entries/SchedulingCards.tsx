/*
 * Shows the cards for shifts and for a day of availability, both with adjustable settings and in
 * fixed states. The adjustable samples read their settings through declaration hooks and pass the
 * values straight to the card. The fixed page builds its shifts with getShift and shares constants
 * for the details and the location. Only the availability sample keeps state of its own, since its
 * card reports edits back.
 */
import { useState } from "react";
import { View } from "react-native";
import { Text } from "../../../components";
import { WeekdayNumber } from "../../../core/time/calendar";
import { DEFAULT_TIME_RANGE_TO_ADD } from "../../../schedule/availability/changeDay";
import type { TimeRange } from "../../../schedule/availability/records";
import { AvailabilityDayCard } from "../../../schedule/components/availability/AvailabilityDayCard";
import { ShiftSummaryCard, ShiftSummaryCardDetails } from "../../../schedule/components/ShiftSummaryCard";
import { ShiftStatus } from "../../../schedule/enums";
import { useBoolean, useNumber, useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import { getShift } from "../samples/shift";
import type { SandboxEntry } from "../types";

/**
 * These serve as computed keys below, so the maps of details follow the values in
 * ShiftSummaryCardDetails instead of repeating them as strings.
 */
const { Assignee, Role, Stations, Duration } = ShiftSummaryCardDetails;
/**
 * The assignee is left out, so cards given this map are not asked to show one.
 */
const WORK = { [Role]: true, [Stations]: true, [Duration]: true };
const LOCATIONS = {
  shouldShowLocationBadges: true,
  // The same badge is returned whatever location is asked for; as const keeps the color and the
  // type as literals instead of widening them to string.
  getBadgePropsForLocation: () => ({ label: "Pier 4", color: "teal", type: "primary" }) as const,
};

/**
 * The settings are hooks, also those called inside the object of details. They have to run in the
 * same order on each render, so none of them may move behind a condition.
 */
const ShiftSummaryCardSandbox = () => {
  const status = useSelect("Status", ShiftStatus.Scheduled, Object.values(ShiftStatus));
  const assignee = useText("Assignee", "Ana Ruiz");
  const detailsToShow = {
    [Assignee]: useBoolean("Show assignee", true),
    [Role]: useBoolean("Show role", true),
    [Stations]: useBoolean("Show stations", true),
    [Duration]: useBoolean("Show duration", true),
  };
  const showDate = useBoolean("Show date", false);
  // Switched off, the card receives undefined instead of a location object with its badges turned
  // off.
  const hasLocation = useBoolean("Show location", false);
  // Spread after the sample shift, so this setting wins over a value that getShift may have set.
  const endTimeEstimated = useBoolean("End is estimated", false);
  return (
    <SamplePage>
      <ShiftSummaryCard
        shift={{ ...getShift(status), endTimeEstimated }}
        assignee={assignee}
        detailsToShow={detailsToShow}
        showDate={showDate}
        multiLocationSchedulingProps={hasLocation ? LOCATIONS : undefined}
        onPress={() => {}}
      />
    </SamplePage>
  );
};

/**
 * The first section walks through the values of ShiftStatus, so a status added there gets a card
 * without a change here. The second section combines an estimated end, a date, locations and a
 * shift to pick up.
 */
const ShiftStates = () => (
  <SamplePage>
    <Section title="By how they stand">
      {Object.values(ShiftStatus).map((status) => (
        <View key={status}>
          <Text variant="caption">{status}</Text>
          <ShiftSummaryCard shift={getShift(status)} detailsToShow={WORK} onPress={() => {}} />
        </View>
      ))}
    </Section>
    <Section title="With more to say">
      <ShiftSummaryCard
        showDate
        shift={{ ...getShift(), endTimeEstimated: true }}
        detailsToShow={WORK}
        multiLocationSchedulingProps={LOCATIONS}
      />
      <ShiftSummaryCard
        showDate
        shift={getShift(ShiftStatus.AvailablePickup)}
        assignee="Not assigned"
        detailsToShow={{ [Assignee]: true, [Role]: true }}
        multiLocationSchedulingProps={LOCATIONS}
      />
    </Section>
  </SamplePage>
);

const AvailabilityDayCardSandbox = () => {
  const allowPreferred = useBoolean("Allow preferred hours", true);
  const dayStartHour = useNumber("Business day starts at", 0);
  // The empty default reaches the card as undefined, because the || below turns an empty text into
  // no error at all.
  const reasonError = useText("Error of the reason", "");
  // The card is controlled: it draws these ranges and replaces the whole array through setRanges.
  // It starts with one range, so there is something to edit at once.
  const [ranges, setRanges] = useState<readonly TimeRange[]>([DEFAULT_TIME_RANGE_TO_ADD]);
  const [reason, setReason] = useState("");
  return (
    <SamplePage>
      <AvailabilityDayCard
        weekdayNumber={WeekdayNumber.Monday}
        timeRangesOnDay={ranges}
        updateTimeRangesOnDay={setRanges}
        previousDayTimeRanges={[]}
        allowPreferred={allowPreferred}
        dayStartHour={dayStartHour}
        reason={reason}
        reasonError={reasonError || undefined}
        reasonPlaceholder="Please tell us why you are not available all day..."
        onReasonChange={setReason}
      />
    </SamplePage>
  );
};

const schedulingCards: SandboxEntry = {
  name: "Scheduling Cards",
  components: {
    ShiftSummaryCard: ShiftSummaryCardSandbox,
    ShiftStates,
    AvailabilityDayCard: AvailabilityDayCardSandbox,
  },
};

export default schedulingCards;
