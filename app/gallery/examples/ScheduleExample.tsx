/*
 * Lays out the cards, rows, dialogs and bars of the schedule with made-up shifts, people and
 * requests. The records are built once while the module loads, as offsets in seconds from the
 * start of the day, and are then reshaped by spreading for each variant. `ScheduleExample` puts
 * everything together, `Dialogs` holds the only state, and `Request` brings its own router. Nearly
 * all handlers do nothing, so pressing a card leads nowhere.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Button, Heading, Text, useAppTheme } from "../../components";
import { nowInSeconds, ONE_DAY_IN_SECONDS, ONE_HOUR_IN_SECONDS } from "../../core/time";
import { createHistory, NO_WAY_BACK, Router } from "../../router";
import { ApproveDenyButtonGroup } from "../../schedule/components/ApproveDenyButtonGroup";
import { DashboardHeader } from "../../schedule/components/DashboardHeader";
import { DenialDialog } from "../../schedule/components/DenialDialog";
import { EmptyStateCard } from "../../schedule/components/EmptyStateCard";
import { FadingAppBarView } from "../../schedule/components/FadingAppBarView";
import { JustToConfirmDialog } from "../../schedule/components/JustToConfirmDialog";
import { LinkWidget } from "../../schedule/components/LinkWidget";
import { PersonCard } from "../../schedule/components/PersonCard";
import { ProxyAppBar } from "../../schedule/components/ProxyAppBar";
import { ReasonDisplay } from "../../schedule/components/ReasonDisplay";
import { RelativeDateCard } from "../../schedule/components/RelativeDateCard";
import { RequestItem } from "../../schedule/components/RequestItem";
import { RequestPersonDetailsCard } from "../../schedule/components/RequestPersonDetailsCard";
import { RequestWidgetDialog } from "../../schedule/components/RequestWidgetDialog";
import { ShiftSummaryCard } from "../../schedule/components/ShiftSummaryCard";
import { StatusCard } from "../../schedule/components/StatusCard";
import { TimeOffRequestCard } from "../../schedule/components/TimeOffRequestCard";
import { TimeoffRow } from "../../schedule/components/TimeoffRow";
import { ViewAllButton } from "../../schedule/components/ViewAllButton";
import { ScheduleEventRequestStatusType, ShiftStatus } from "../../schedule/enums";
import { getStartOfDayTimestamp } from "../../schedule/model/dates";
import type { FormattedShift } from "../../schedule/model/records";
import { formatRawAvailabilitiesData } from "../../schedule/timeOff/requests";
import { Section } from "../Section";

const doNothing = () => {};

/**
 * Read once at load. A page left open past midnight keeps the old day until it is loaded again,
 * and everything built from this value keeps its distance to that day.
 */
const TODAY = getStartOfDayTimestamp();
/**
 * Runs from 9 to 17 hours after the start of the day, so it lasts eight hours. The cards below
 * copy it and replace single fields. When `cardStatus` is replaced, `widgetStatus` stays at
 * Scheduled.
 */
const SHIFT: FormattedShift = {
  id: "shift",
  startTimestamp: TODAY + 9 * ONE_HOUR_IN_SECONDS,
  endTimestamp: TODAY + 17 * ONE_HOUR_IN_SECONDS,
  role: { id: "cook", name: "Line cook" },
  stations: ["Grill", "Fry"],
  location: { id: "pier" },
  cardStatus: ShiftStatus.Scheduled,
  widgetStatus: ShiftStatus.Scheduled,
  endTimeEstimated: false,
  coworkerFirstName: "Priya",
};
const LOCATIONS = {
  shouldShowLocationBadges: true,
  // Gives the same badge whatever location is asked for. `as const` keeps "teal" and "primary" as
  // literal types; without it they would widen to string and no longer fit a prop that takes only
  // certain names.
  getBadgePropsForLocation: () => ({ label: "Pier 4", color: "teal", type: "primary" }) as const,
};

/**
 * Splitting at the space expects exactly two words. A third one would be dropped, and a single
 * word would leave `lastName` undefined.
 */
const PEOPLE = ["Ana Ruiz", "Tom Becker", "Priya Raman", "Aiko Mori"].map((name) => {
  const [firstName, lastName] = name.split(" ");
  return { firstName, lastName };
});
/**
 * The first person with a phone number added, for the cards that show contact details. `PEOPLE[0]`
 * itself stays without one.
 */
const ANA = { ...PEOPLE[0], phoneNumbers: [{ number: "(555) 010-0199", isActive: true, isPrimary: true }] };

const { APPROVED, DENIED, PENDING_APPROVAL } = ScheduleEventRequestStatusType;
/**
 * `from` and `days` count from today and are taken out before the rest is spread, so they do not
 * end up in the records. The end is one second before the next period begins: from 3 for 1 day
 * ends in the last second of that same day, not in the first of the following one. The denied
 * request lasts a quarter of a day, six hours less a second. The past one starts nine days ago and
 * ends just before the point seven days ago.
 */
const TIME_OFF = [
  { id: "pending", status: PENDING_APPROVAL, isApproved: null, from: 3, days: 1 },
  { id: "approved", status: APPROVED, isApproved: true, from: 10, days: 5 },
  { id: "denied", status: DENIED, isApproved: false, from: 20, days: 0.25 },
  { id: "past", status: APPROVED, isApproved: true, from: -9, days: 2 },
].map(({ from, days, ...rest }) => ({
  ...rest,
  type: "TIMEOFF",
  person: { id: "ana", ...PEOPLE[0] },
  submitTimestamp: nowInSeconds() - 2 * ONE_HOUR_IN_SECONDS,
  startTimestamp: TODAY + from * ONE_DAY_IN_SECONDS,
  endTimestamp: TODAY + (from + days) * ONE_DAY_IN_SECONDS - 1,
}));

/**
 * Decides which dialog is open by a single name, so two can never be open together. The button
 * names must match the strings in the comparisons; a new name without a dialog would set the state
 * and show nothing. All three dialogs stay mounted and are told through `open`.
 */
const Dialogs = () => {
  const [opened, setOpened] = useState<string>();
  const close = () => setOpened(undefined);
  return (
    <Section row title="Decisions">
      {["Deny", "Confirm", "Cancel"].map((name) => (
        <Button key={name} onPress={() => setOpened(name)}>
          {name}
        </Button>
      ))}
      <DenialDialog open={opened === "Deny"} onClose={close} onSubmit={close} />
      <JustToConfirmDialog open={opened === "Confirm"} onCancel={close} onDiscard={close} onSubmit={close} />
      <RequestWidgetDialog
        open={opened === "Cancel"}
        description="Do you want to cancel your drop request?"
        cancelButtonText="Don't cancel"
        submitButtonText="Cancel drop"
        onCancel={close}
      />
    </Section>
  );
};

/**
 * Created outside the component, so each render of `Request` passes the router the same history
 * instead of starting a new one.
 */
const HISTORY = createHistory(NO_WAY_BACK);

/**
 * The inner router gives the components within it their own history, apart from any that surrounds
 * the page. `scrollProps` must be spread on the scroll view, since that is how the app bar gets to
 * follow the scrolling. `contentContainerStyle` comes after the spread and therefore wins over one
 * inside it. The approve and deny buttons are a sibling of the app bar view, so they do not scroll
 * with the content.
 */
const Request = () => (
  <Router history={HISTORY}>
    <View style={styles.screen}>
      <FadingAppBarView
        title="Trade request"
        leftIcon="close"
        onLeftIconPress={doNothing}
        render={({ scrollProps }) => (
          <ScrollView {...scrollProps} contentContainerStyle={styles.content}>
            <Heading level={2} variant="h4">
              Trade request
            </Heading>
            <PersonCard person={ANA} />
            <RelativeDateCard targetTimestamp={TODAY + 5 * ONE_DAY_IN_SECONDS} />
            <ReasonDisplay submitterName="Ana" submitterReason="my sister is in town" />
          </ScrollView>
        )}
      />
      <ApproveDenyButtonGroup
        isGroupVisible
        showApproveButton
        showDenyButton
        isLoadingApprove={false}
        isLoadingDeny={false}
        onApprove={doNothing}
        onDeny={doNothing}
      />
    </View>
  </Router>
);

/**
 * Feeds the same `TIME_OFF` records in two forms: the cards need them formatted first, with the
 * theme, while `TimeoffRow` takes them raw. Listing the values of `ShiftStatus` means that a new
 * status gets its card by itself. The three pickup requests take the first 2, 3 and 4 people, the
 * last being all of `PEOPLE`. The first candidate would go from 36 to 44 hours, four above the
 * maximum of 40; the second is read-only and is given no maximum.
 */
export const ScheduleExample = () => {
  const theme = useAppTheme();
  return (
    <>
      <Section title="Shifts, by how they stand">
        {Object.values(ShiftStatus).map((cardStatus) => (
          <View key={cardStatus}>
            <Text variant="caption">{cardStatus}</Text>
            <ShiftSummaryCard
              shift={{ ...SHIFT, cardStatus }}
              detailsToShow={{ duration: true, role: true, stations: true }}
              onPress={doNothing}
            />
          </View>
        ))}
      </Section>
      <Section title="Shifts with more to say">
        <ShiftSummaryCard
          showDate
          shift={{ ...SHIFT, endTimeEstimated: true }}
          detailsToShow={{ duration: true, role: true, stations: true }}
          multiLocationSchedulingProps={LOCATIONS}
        />
        <ShiftSummaryCard
          showDate
          shift={{ ...SHIFT, cardStatus: ShiftStatus.AvailablePickup }}
          assignee="Not assigned"
          detailsToShow={{ assignee: true, role: true }}
          multiLocationSchedulingProps={LOCATIONS}
        />
      </Section>
      <Section title="Time off">
        {formatRawAvailabilitiesData(TIME_OFF, theme).map((request) => (
          <TimeOffRequestCard
            key={request.scheduleAvailabilityId}
            {...request}
            title={request.status === DENIED ? "Request denied" : "Approved"}
            onPress={doNothing}
          />
        ))}
      </Section>
      <Section title="Requests for managers">
        {TIME_OFF.map((timeOff) => (
          <TimeoffRow key={timeOff.id} scheduleAvailability={timeOff} onPress={doNothing} />
        ))}
        {[2, 3, 4].map((count) => (
          <RequestItem
            key={count}
            title="Pickup"
            subtitle={`${count} people want this shift`}
            subtitleColor={theme.colors.primary}
            timeFrames={["Wed, Mar 11, 9:00 AM – 5:00 PM"]}
            requestPersons={PEOPLE.slice(0, count)}
            onPress={doNothing}
          />
        ))}
      </Section>
      <Section title="Candidates for a shift">
        <RequestPersonDetailsCard
          person={ANA}
          createTimestamp={nowInSeconds()}
          currentHours={36}
          projectedHours={44}
          maxWeeklyHours={40}
          laborCostChange={24.5}
          badges={["FIRST_PERSON", "LOWEST_COST"]}
          onSeeSchedulePress={doNothing}
        />
        <RequestPersonDetailsCard
          readOnly
          person={PEOPLE[1]}
          status={DENIED}
          currentHours={20}
          projectedHours={28}
        />
      </Section>
      <Section title="Decided">
        <StatusCard status={PENDING_APPROVAL} />
        <StatusCard status={APPROVED} approverName="maria" timeOfDecision={nowInSeconds()} />
        <StatusCard
          status={DENIED}
          approverName="maria"
          approvedReason="We have a wedding party that day."
          timeOfDecision={TODAY - 10 * ONE_DAY_IN_SECONDS}
        />
      </Section>
      <Section title="Frame of a request">
        <Request />
      </Section>
      <Dialogs />
      <Section title="Dashboard">
        <DashboardHeader title="Pickups" subtitle="Work extra hours." onPress={doNothing} />
        <EmptyStateCard
          title="No assigned shifts"
          description="If you have questions about the schedule, talk to a Schedule Manager."
          iconName="calendar"
          accessibilityLabel="View shifts"
          onPress={doNothing}
        />
        <LinkWidget
          title="Update your availability"
          subtitle="Create your availability so your manager knows when they can schedule you."
          leftIconName="checkbox-marked-circle-outline"
          onPress={doNothing}
        />
        <ViewAllButton onPress={doNothing} style={styles.tile} />
      </Section>
      <Section title="For somebody else">
        <ProxyAppBar name="Ana Ruiz" onNamePress={doNothing} onDonePress={doNothing} />
      </Section>
    </>
  );
};

/**
 * Declared after the components that use it, which works because they read it only when they
 * render, and by then the module has finished loading. The `screen` height bounds the nested
 * request page so that its content can scroll, and the bottom padding of 120 in `content` leaves
 * space after the last card.
 */
const styles = StyleSheet.create({
  screen: { height: 420 },
  content: { gap: 16, padding: 16, paddingBottom: 120 },
  tile: { width: 124, height: 170 },
});
