/*
 * Shows how requests about shifts and time off look to the people who make them and to the
 * managers who decide on them. The lists are built from getTimeOff and the sample people, and most
 * handlers do nothing. Decisions is the one sample with state, which selects the dialog that is
 * open. Frame puts a whole request screen together, with an app bar, scrolling content and the
 * buttons for the decision, inside a Router with its own history. Timestamps here are in seconds,
 * so days are added as multiples of ONE_DAY_IN_SECONDS.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Button, Heading, useAppTheme } from "../../../components";
import { nowInSeconds, ONE_DAY_IN_SECONDS } from "../../../core/time";
import { createHistory, NO_WAY_BACK, Router } from "../../../router";
import { ApproveDenyButtonGroup } from "../../../schedule/components/ApproveDenyButtonGroup";
import { DenialDialog } from "../../../schedule/components/DenialDialog";
import { FadingAppBarView } from "../../../schedule/components/FadingAppBarView";
import { JustToConfirmDialog } from "../../../schedule/components/JustToConfirmDialog";
import { PersonCard } from "../../../schedule/components/PersonCard";
import { ReasonDisplay } from "../../../schedule/components/ReasonDisplay";
import { RelativeDateCard } from "../../../schedule/components/RelativeDateCard";
import { RequestItem } from "../../../schedule/components/RequestItem";
import { RequestPersonDetailsCard } from "../../../schedule/components/RequestPersonDetailsCard";
import { RequestWidgetDialog } from "../../../schedule/components/RequestWidgetDialog";
import { StatusCard } from "../../../schedule/components/StatusCard";
import { TimeOffRequestCard } from "../../../schedule/components/TimeOffRequestCard";
import { TimeoffRow } from "../../../schedule/components/TimeoffRow";
import { ScheduleEventRequestStatusType } from "../../../schedule/enums";
import { getStartOfDayTimestamp } from "../../../schedule/model/dates";
import { formatRawAvailabilitiesData, getReadableTimeOffStatus } from "../../../schedule/timeOff/requests";
import { AIKO, ANA, PRIYA, TOM } from "../samples/people";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import { getTimeOff } from "../samples/timeOff";
import type { SandboxEntry } from "../types";

const { APPROVED, DENIED, PENDING_APPROVAL } = ScheduleEventRequestStatusType;
/**
 * The request items below take the first two, three and four of these. A larger count there would
 * promise more people in the subtitle than the slice can deliver.
 */
const PEOPLE = [ANA, TOM, PRIYA, AIKO];
/**
 * A copy with a phone number, so that the shared sample person stays as it is for the other
 * samples.
 */
const ANA_WITH_PHONE = {
  ...ANA,
  phoneNumbers: [{ number: 5550100199, typedNumber: "(555) 010-0199", isActive: true, isPrimary: true }],
};

const doNothing = () => {};

/**
 * The raw records are formatted together with the theme first, and the result is spread onto the
 * cards. The title comes after the spread, so the readable status replaces any title the formatted
 * request may carry.
 */
const TimeOff = () => {
  const theme = useAppTheme();
  return (
    <SamplePage>
      {formatRawAvailabilitiesData(getTimeOff(), theme).map((request) => (
        <TimeOffRequestCard
          key={request.scheduleAvailabilityId}
          {...request}
          title={getReadableTimeOffStatus(request.status)}
          onPress={doNothing}
        />
      ))}
    </SamplePage>
  );
};

/**
 * The rows take the records of getTimeOff as they are, without the formatting used in TimeOff. Of
 * the two candidates, the first goes from 36 to 44 hours and so passes the weekly limit of 40,
 * while the second is read-only, already denied and has no limit given.
 */
const ForManagers = () => {
  const { colors } = useAppTheme();
  return (
    <SamplePage>
      <Section title="Requests">
        {getTimeOff().map((timeOff) => (
          <TimeoffRow key={timeOff.id} scheduleAvailability={timeOff} onPress={doNothing} />
        ))}
        {[2, 3, 4].map((count) => (
          <RequestItem
            key={count}
            title="Pickup"
            subtitle={`${count} people want this shift`}
            subtitleColor={colors.primary}
            timeFrames={["Wed, Mar 11, 9:00 AM – 5:00 PM"]}
            requestPersons={PEOPLE.slice(0, count)}
            onPress={doNothing}
          />
        ))}
      </Section>
      <Section title="Candidates for a shift">
        <RequestPersonDetailsCard
          person={ANA_WITH_PHONE}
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
          person={TOM}
          status={DENIED}
          currentHours={20}
          projectedHours={28}
        />
      </Section>
    </SamplePage>
  );
};

/**
 * The buttons store their own name and the dialogs compare it with theirs. The state is a plain
 * string, so a name changed in only one of the two places still compiles, but its dialog no longer
 * opens.
 */
const Decisions = () => {
  // One value instead of a flag for each dialog means that at most one can be open; undefined
  // means none.
  const [opened, setOpened] = useState<string>();
  const close = () => setOpened(undefined);
  return (
    <SamplePage>
      <Section row title="To make">
        {["Deny", "Confirm", "Cancel"].map((name) => (
          <Button key={name} onPress={() => setOpened(name)}>
            {name}
          </Button>
        ))}
      </Section>
      <DenialDialog
        open={opened === "Deny"}
        onClose={close}
        onSubmit={async () => {
          // The open prop depends on the state here, so the handler itself has to clear it; the
          // promise then resolves to true.
          close();
          return true;
        }}
      />
      <JustToConfirmDialog open={opened === "Confirm"} onCancel={close} onDiscard={close} onSubmit={close} />
      <RequestWidgetDialog
        open={opened === "Cancel"}
        description="Do you want to cancel your drop request?"
        cancelButtonText="Don't cancel"
        submitButtonText="Cancel drop"
        onCancel={close}
      />
      <Section title="Made">
        <StatusCard status={PENDING_APPROVAL} />
        <StatusCard status={APPROVED} approverName="maria" timeOfDecision={nowInSeconds()} />
        <StatusCard
          status={DENIED}
          approverName="maria"
          approvedReason="We have a wedding party that day."
          timeOfDecision={getStartOfDayTimestamp() - 10 * ONE_DAY_IN_SECONDS}
        />
      </Section>
    </SamplePage>
  );
};

/**
 * Created once for the module, so that new renders of Frame give the Router the same history
 * instead of a fresh one each time.
 */
const HISTORY = createHistory(NO_WAY_BACK);

/**
 * The scrollProps link the app bar to the scrolling and have to reach the ScrollView. The content
 * style stands after the spread, so it wins over one that may come with them. The approve and deny
 * buttons are a sibling of that view and stay outside the scrolling content.
 */
const Frame = () => (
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
            <PersonCard person={ANA_WITH_PHONE} />
            <RelativeDateCard targetTimestamp={getStartOfDayTimestamp() + 5 * ONE_DAY_IN_SECONDS} />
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
 * The specific paddingBottom overrides the general padding, so the content has 16 on three sides
 * and 120 below, which lets its end scroll well clear of the bottom edge.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { gap: 16, padding: 16, paddingBottom: 120 },
});

const schedulingRequests: SandboxEntry = {
  name: "Scheduling Requests",
  components: { TimeOff, ForManagers, Decisions, Frame },
};

export default schedulingRequests;
