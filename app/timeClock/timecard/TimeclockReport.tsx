/*
 * Reads the punches of one pay period with a live query and shows them as a row for each day above
 * a footer with the sums. TimeclockReport turns the period into the filter and leaves loading and
 * failure to QueryState. HoursBody has getTimecard sort the punches into days, and both the rows
 * and the footer draw from that one result.
 */
import { ScrollView, type ScrollViewInstance, StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { showChosen } from "../../components/showChosen";
import { nowInSeconds } from "../../core/time";
import { QueryState, useLiveQuery } from "../../graphql/client";
import type { TimeclockReportQuery } from "./__generated__/TimeclockReportQuery.graphql";
import { getTimecard, type ReportPunch } from "./cardDays";
import { DayRow } from "./DayRow";
import { getPayPeriodStartAndEndTimestamps, type PayPeriod, type PayPeriodSettings } from "./payPeriods";
import { TotalsFooter } from "./TotalsFooter";

const query = graphql`
  query TimeclockReportQuery($filter: ClockPunchesFilter, $mode: ModeInput!) {
    clockPunches(filter: $filter, mode: $mode) {
      id
      clockInTimestamp
      clockOutTimestamp
      shiftActivities {
        id
        type
        startTimestamp
        endTimestamp
      }
    }
  }
`;

interface Props {
  readonly period: PayPeriod;
  readonly company: PayPeriodSettings;
}

/** The hours of the signed-in person on each day of a pay period, and their sum. */
export const TimeclockReport = (props: Props) => {
  const { period, company } = props;
  const filter = getPayPeriodStartAndEndTimestamps(period, company);
  const answer = useLiveQuery<TimeclockReportQuery>(query, { filter });
  // Without punches the body is drawn all the same, with an empty list, so the days of the period
  // appear with no hours.
  return (
    <QueryState
      query={answer}
      data={answer.data?.clockPunches}
      empty={<HoursBody {...props} clockPunches={[]} />}
    >
      {(clockPunches) => <HoursBody {...props} clockPunches={clockPunches} />}
    </QueryState>
  );
};

const HoursBody = ({
  clockPunches,
  period,
  company,
}: Props & { readonly clockPunches: readonly ReportPunch[] }) => {
  // The current time goes in as well, since it decides which day is today.
  const { days, total } = getTimecard(clockPunches, period, company, nowInSeconds());
  return (
    <>
      <ScrollView ref={openAtToday} style={styles.days}>
        {days.map((day) => (
          <DayRow key={day.day} {...day} timezone={company.timezone} />
        ))}
      </ScrollView>
      <TotalsFooter total={total} />
    </>
  );
};

/**
 * Defined outside the component so that it stays the same function. React would call a new one
 * after each render, and each change of the punches would scroll the list again. On unmounting it
 * gets null.
 */
const openAtToday = (list: ScrollViewInstance | null): void => showChosen(list);

/**
 * The list takes the height that is left and scrolls in it, while the footer stays in view.
 */
const styles = StyleSheet.create({ days: { flex: 1 } });
