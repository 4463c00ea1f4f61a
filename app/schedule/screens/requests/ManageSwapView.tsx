/*
 * Shows a trade between two people to a manager, with its effect on hours and costs, and offers to
 * approve or deny it. The view loads the trade by the id in its route, and RequestFrame passes it
 * on once it is there. SwapDetails then lays out the outcome, both shifts, the hours by week, the
 * costs and the reason, while DecisionButtons stays below the scrolling part and sends one of the
 * two mutations.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Heading, Icon, useDynamicStyleSheet } from "../../../components";
import { roundDecimal } from "../../../core/time/durations";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { useParams } from "../../../router";
import { cardSheet } from "../../components/cardSheet";
import { DecisionButtons } from "../../components/DecisionButtons";
import { DetailsRow } from "../../components/DetailsRow";
import { formatHours, formatLaborCostChange } from "../../components/figures";
import { ReasonDisplay } from "../../components/ReasonDisplay";
import { RequestFrame } from "../../components/RequestFrame";
import { ScheduleEventRequestStatusType as Status } from "../../enums";
import { getStoreWeekStartsOn } from "../../model/companyRules";
import { getWeekWindow } from "../../model/dates";
import type { ScheduleShift } from "../../model/records";
import { getSeenTimes } from "../../model/seenTimes";
import { rawToFormattedShift } from "../../model/shifts";
import { getShiftsOfTrade } from "../../model/shiftStatus";
import { useAnimatedRouter } from "../../router";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import type {
  ManageSwapView_online_Query,
  ManageSwapView_online_Query$data,
} from "./__generated__/ManageSwapView_online_Query.graphql";
import { separateByWeekStartTimestampAndOwner } from "./hoursByWeek";
import { RequestOutcome } from "./RequestOutcome";
import { ShiftOwner } from "./ShiftOwner";
import { SummaryCard } from "./SummaryCard";

const query = graphql`
  query ManageSwapView_online_Query($id: ID!, $mode: ModeInput!, $settingsFilter: SettingsFilter!) {
    scheduleShiftTrade(id: $id) {
      ...shift_trade @relay(mask: false)
      originalShiftOwner {
        ...shift_contact @relay(mask: false)
      }
      requestedShiftOwner {
        ...shift_contact @relay(mask: false)
      }
      approver {
        id
        firstName
      }
      approverReason
      approvedTimestamp
      laborCostChange
      overtimeHourChange
      originalShiftOwnerCurrentHoursByWeek {
        weekStartTimestamp
        hours
      }
      originalShiftOwnerProjectedHoursByWeek {
        weekStartTimestamp
        hours
      }
      requestedShiftOwnerCurrentHoursByWeek {
        weekStartTimestamp
        hours
      }
      requestedShiftOwnerProjectedHoursByWeek {
        weekStartTimestamp
        hours
      }
    }
    settings(mode: $mode, filter: $settingsFilter) {
      maxScheduleHours
    }
  }
`;
/**
 * Asks for id and status so that Relay can merge the new status into the trade it already holds.
 * Views that read that record then show the decision without another query.
 */
const approveShiftTrade = graphql`
  mutation ManageSwapView_approveShiftTrade_Mutation($input: ScheduleDecisionInput!) {
    approveShiftTrade(input: $input) {
      scheduleShiftTrade {
        id
        status
      }
    }
  }
`;
/**
 * Returns the same fields as the approval, for the same merge into the stored trade.
 */
const denyShiftTrade = graphql`
  mutation ManageSwapView_denyShiftTrade_Mutation($input: ScheduleDecisionInput!) {
    denyShiftTrade(input: $input) {
      scheduleShiftTrade {
        id
        status
      }
    }
  }
`;

/** A trade on which two people have agreed, with what a manager needs to decide on it. */
const ManageSwapView = () => {
  const { id = "" } = useParams<"id">();
  const { goBackLeft } = useAnimatedRouter();
  // The trade id is the only variable given here. The same answer also carries the hour limit from
  // the settings, which is read separately from result.data below.
  const result = useQuery<ManageSwapView_online_Query>(query, { id });
  const title = t("Trade Request");
  // Both buttons are offered only while the trade waits for approval. With other statuses the
  // details stay readable and RequestOutcome tells how things stand. The seen times cover both
  // shifts of the trade, since a decision concerns the two of them.
  return (
    <RequestFrame
      title={title}
      leftIcon="close"
      leftIconAccessibilityLabel={t("Close request details view")}
      onLeftIconPress={goBackLeft}
      query={result}
      data={result.data?.scheduleShiftTrade}
    >
      {(swapRequest, scrollProps) => (
        <View style={styles.fill}>
          <ScrollView {...scrollProps}>
            <ScheduleContentWrapper>
              <Heading variant="h4">{title}</Heading>
              <SwapDetails
                swapRequest={swapRequest}
                maxWeeklyHours={result.data?.settings?.maxScheduleHours}
              />
            </ScheduleContentWrapper>
          </ScrollView>
          <DecisionButtons
            request={{
              ...swapRequest,
              seenTimes: getSeenTimes(swapRequest.scheduleShift, swapRequest.requestedShift),
            }}
            asker={swapRequest.originalShiftOwner}
            showApproveButton={swapRequest.status === Status.PENDING_APPROVAL}
            showDenyButton={swapRequest.status === Status.PENDING_APPROVAL}
            approveMutation={approveShiftTrade}
            denyMutation={denyShiftTrade}
            event="TRADE"
          />
        </View>
      )}
    </RequestFrame>
  );
};
export default ManageSwapView;

/**
 * Taken from the generated query data without null, because the children are drawn only with a
 * loaded trade.
 */
type SwapRequest = NonNullable<ManageSwapView_online_Query$data["scheduleShiftTrade"]>;

/**
 * Shared by SwapDetails and Weeks. Costs picks only the trade, as it does not depend on the hour
 * limit.
 */
interface Props {
  readonly swapRequest: SwapRequest;
  readonly maxWeeklyHours: number | null | undefined;
}

const SwapDetails = ({ swapRequest, maxWeeklyHours }: Props) => {
  const { requestedReason, originalShiftOwner, requestedShiftOwner } = swapRequest;
  // The order matters: the asker's shift comes first and is shown with originalShiftOwner, the
  // coworker's second with requestedShiftOwner. Swapping the names would put each shift under the
  // wrong person.
  const [askersShift, coworkersShift] = getShiftsOfTrade(swapRequest);
  // A missing shift stays null, so its owner is still drawn. The second argument is null here,
  // where the request form passes the id of the signed-in person.
  const format = (shift: ScheduleShift | null | undefined) =>
    shift ? rawToFormattedShift(shift, null) : null;
  return (
    <>
      <RequestOutcome request={swapRequest} />
      <View style={styles.owners}>
        <View style={styles.owner}>
          <ShiftOwner person={originalShiftOwner} shift={format(askersShift)} />
        </View>
        <View style={styles.owner}>
          <ShiftOwner person={requestedShiftOwner} shift={format(coworkersShift)} />
        </View>
      </View>
      <Weeks swapRequest={swapRequest} maxWeeklyHours={maxWeeklyHours} />
      <Costs swapRequest={swapRequest} />
      {!!requestedReason && (
        <ReasonDisplay submitterName={originalShiftOwner?.firstName} submitterReason={requestedReason} />
      )}
    </>
  );
};

/** The hours of both people after the trade, and whether that is too much. */
const Weeks = ({ swapRequest, maxWeeklyHours }: Props) => {
  // The first day of the week comes from the store's rules and shapes the date range in each
  // heading.
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  // Defaults apply from left to right, so missing projected hours fall back to the current ones.
  // With 38 current and 42.5 projected hours the change is 4.5. With only 38 current hours it is
  // 0, and with only 8 projected hours it is 8. Rounding to two decimals removes the noise of
  // binary fractions, such as 0.3 - 0.1 giving 0.19999999999999998.
  return separateByWeekStartTimestampAndOwner(swapRequest).map(({ weekStartTimestamp, owners }) => (
    <View key={weekStartTimestamp} style={styles.week}>
      <Heading level={2} variant="subtitle1">
        {getWeekWindow(weekStartTimestamp, weekStartsOn)}
      </Heading>
      <View style={styles.pair}>
        {owners.map(({ owner, currentHours = 0, projectedHours = currentHours }) => (
          <SummaryCard
            key={owner.id}
            employee={owner}
            projectedHours={projectedHours}
            hoursToGainOrLose={roundDecimal(projectedHours - currentHours, 2)}
            maxWeeklyHours={maxWeeklyHours}
          />
        ))}
      </View>
    </View>
  ));
};

/** What the trade costs, and its overtime. Costs are unknown where somebody's wage is. */
const Costs = ({ swapRequest: { laborCostChange, overtimeHourChange } }: Pick<Props, "swapRequest">) => {
  const { told } = useDynamicStyleSheet(cardSheet);
  // Missing overtime counts as zero and is still shown, unlike a missing labor cost, which drops
  // its row.
  const overtime = overtimeHourChange ?? 0;
  // The check against null keeps a labor cost of 0 visible. For overtime a plus is put in front of
  // gains only: 2 gets one, while 0 and -1 go to the formatter without an added sign.
  return (
    <View style={[told, styles.costs]}>
      <Icon name="currency-usd" />
      {laborCostChange != null && (
        <DetailsRow label={t("Labor cost")} value={formatLaborCostChange(laborCostChange)} />
      )}
      <DetailsRow label={t("Overtime")} value={`${overtime > 0 ? "+" : ""}${formatHours(overtime)}`} />
    </View>
  );
};

/**
 * Each owner asks for a width of 280, so with the gap of 16 the two share a row from 576 upwards
 * and wrap below that. As both grow, they fill the row in either case.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
  // The two people stand side by side where there is room, so that the manager sees their hours without scrolling.
  owners: { flexDirection: "row", flexWrap: "wrap", gap: 16 },
  owner: { flexGrow: 1, flexBasis: 280 },
  week: { gap: 8 },
  pair: { flexDirection: "row", gap: 16 },
  costs: { flexDirection: "row", alignItems: "center", gap: 24 },
});
