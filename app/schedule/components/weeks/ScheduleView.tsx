/*
 * Lists a schedule as weeks, each with its total hours and its days, in a view that can be pulled
 * to refresh. QueryState decides whether the list, the empty state or the failure is shown. The
 * list leaves out its first week until the button or a first pull reveals it. The props for cards
 * pass through Week to ScheduleDayContent without being read on the way.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { type AppTheme, Button, Heading, ROWS_COLUMN, Text, useDynamicStyleSheet } from "../../../components";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { type Query, QueryState } from "../../../graphql/client";
import { PullToRefresh } from "../../../platform/pullToRefresh";
import { isTimestampToday } from "../../model/dates";
import type { FormattedShift } from "../../model/records";
import type { StructuredSchedule, StructuredScheduleWeek } from "../../model/weeks";
import type { MultiLocationScheduling } from "../../useMultiLocationScheduling";
import { formatHours } from "../figures";
import { SomethingWentWrong } from "../SomethingWentWrong";
import { ScheduleDayContent } from "./ScheduleDayContent";

interface Props {
  /**
   * Gives the loading state and the retry. The weeks themselves come from the schedule, so the
   * type of the result doesn't matter here.
   */
  readonly query: Query<unknown>;
  /** Begins with last week, which stays hidden until somebody asks for it. */
  readonly schedule: StructuredSchedule | null;
  readonly multiLocationSchedulingProps: MultiLocationScheduling;
  readonly onCardPress?: (shift: FormattedShift) => void;
}

/** Somebody's schedule, week by week and day by day. */
export const ScheduleView = ({ query, schedule, ...cards }: Props) => {
  const { colors } = useAppTheme();
  // Goes one way: nothing sets it back, so last week stays in the list for as long as this
  // component is mounted.
  const [isLastWeekShown, setIsLastWeekShown] = useState(false);
  const { loading, retry } = query;
  // Used twice: in place of the list when there is no data, and within it when last week is the
  // only week. In that second case the list would otherwise hold nothing but the button.
  const unpublished = (
    <SomethingWentWrong
      icon="calendar"
      header={t("Nothing is published yet.")}
      caption={t("Shifts show here as soon as a manager has published the schedule.")}
    />
  );
  // The first pull only reveals last week, which is loaded already, and later ones ask the server
  // again. Until then the spinner is held back too, even while the query loads.
  const refresh = () => (isLastWeekShown ? retry() : setIsLastWeekShown(true));
  return (
    <QueryState
      query={query}
      data={schedule}
      empty={unpublished}
      failed={<SomethingWentWrong retry={retry} />}
    >
      {(weeks) => (
        <ScrollView
          refreshControl={
            <PullToRefresh
              refreshing={loading && isLastWeekShown}
              onRefresh={refresh}
              color={colors.primary}
            />
          }
          contentContainerStyle={styles.weeks}
        >
          {!isLastWeekShown && (
            <Button asLink icon="arrow-up" onPress={() => setIsLastWeekShown(true)}>
              {t("Show last week")}
            </Button>
          )}
          {(isLastWeekShown ? weeks : weeks.slice(1)).map((week) => (
            <Week key={week.timestamp} week={week} {...cards} />
          ))}
          {weeks.length === 1 && unpublished}
        </ScrollView>
      )}
    </QueryState>
  );
};

interface WeekProps extends Pick<Props, "multiLocationSchedulingProps" | "onCardPress"> {
  readonly week: StructuredScheduleWeek;
}

/**
 * Days arrive grouped and titled, so this only lays them out. Only the title of the current day
 * takes the highlight.
 */
const Week = ({ week, ...cards }: WeekProps) => {
  const sheets = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.week}>
      <View style={sheets.header}>
        <Heading level={2} variant="h5">
          {week.title}
        </Heading>
        <Text style={sheets.hours}>{formatHours(week.totalHoursOfWeek)}</Text>
      </View>
      {week.data.map((day) => (
        <View key={day.timestamp} style={styles.day}>
          <Text variant="subtitle1" style={isTimestampToday(day.timestamp) && sheets.today}>
            {day.title}
          </Text>
          <ScheduleDayContent day={day} {...cards} />
        </View>
      ))}
    </View>
  );
};

/**
 * Styles that don't depend on the theme, made once for the module.
 */
const styles = StyleSheet.create({
  weeks: { ...ROWS_COLUMN, gap: 24, padding: 16 },
  week: { gap: 16 },
  day: { gap: 8 },
});

/**
 * Needs the colours of the theme, so it is a function that Week passes to useDynamicStyleSheet.
 * Standing outside the component, it stays the same function on every render.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "baseline",
      justifyContent: "space-between",
      gap: 8,
      paddingBottom: 8,
      borderBottomWidth: 1,
      borderColor: colors.divider,
    },
    hours: { color: colors.textMuted },
    today: { color: colors.primary },
  });
