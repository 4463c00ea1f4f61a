/*
 * Lists the shifts that somebody could pick up, either those that match the person or all of them,
 * and can show the person's own schedule next to the list. `PickupsList` queries once for both
 * lists, and `readPickups` splits the answer, so changing the filter asks the server nothing. The
 * own schedule is a separate part that loads when it is first shown.
 */
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Button, ROWS_COLUMN, useAppTheme, useDimensions } from "../../../components";
import { Page } from "../../../components/Page";
import { SegmentedButtonGroup } from "../../../components/SegmentedButtonGroup";
import { useMinute } from "../../../components/useMinute";
import { t } from "../../../core/translator";
import { QueryState, useQuery } from "../../../graphql/client";
import { PullToRefresh } from "../../../platform/pullToRefresh";
import { selectAuthedPerson } from "../../../state/auth/personAuth";
import { WORK_DETAILS } from "../../components/shiftDetails";
import { ShiftSummaryCard } from "../../components/ShiftSummaryCard";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";
import { ShiftStatus } from "../../enums";
import { getStartOfMinuteTimestamp } from "../../model/dates";
import type { FormattedShift } from "../../model/records";
import { useAnimatedRouter } from "../../router";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";
import { OwnSchedule } from "../mySchedule/ScheduleViewContainer";
import type { pickupsQuery_online_Query } from "./__generated__/pickupsQuery_online_Query.graphql";
import { onPickupCardPress, readPickups } from "./getPickups";
import { getPickupsVariables, query } from "./pickupsQuery";

/**
 * These are positions in the `buttons` array below, so both have to keep the same order.
 */
const FILTER_BUTTONS = { MATCHES: 0, ALL: 1 } as const;
type Filter = (typeof FILTER_BUTTONS)[keyof typeof FILTER_BUTTONS];

/** Shifts that are open or given away. People can look at their own schedule beside them. */
const PickupsView = () => {
  const { isMobile } = useDimensions();
  const { colors } = useAppTheme();
  const { goBackLeft } = useAnimatedRouter();
  const [isShowingSchedule, setIsShowingSchedule] = useState(false);
  // The line goes between the two parts: above the schedule on a phone, where it stands under the
  // list, and to its left where they are side by side.
  const edge = { borderColor: colors.divider, [isMobile ? "borderTopWidth" : "borderLeftWidth"]: 1 };
  return (
    <Page
      title={t("Pickups")}
      parent={goBackLeft}
      parentLabel={t("Go back")}
      scrolls={false}
      actions={
        <Button asLink icon="calendar" onPress={() => setIsShowingSchedule(!isShowingSchedule)}>
          {isShowingSchedule ? t("Hide my schedule") : t("Show my schedule")}
        </Button>
      }
    >
      <View style={[styles.parts, !isMobile && styles.sideBySide]}>
        <View style={styles.part}>
          <PickupsList />
        </View>
        {isShowingSchedule && (
          <View style={[styles.part, edge]}>
            <OwnSchedule />
          </View>
        )}
      </View>
    </Page>
  );
};
export default PickupsView;

/** Takes the offer to pick up the shift off its card, for people who can't. */
const withoutOffer = (shift: FormattedShift): FormattedShift =>
  shift.cardStatus === ShiftStatus.AvailablePickup ? { ...shift, cardStatus: ShiftStatus.Scheduled } : shift;

const PickupsList = () => {
  const { colors } = useAppTheme();
  const { pushRight } = useAnimatedRouter();
  const { id: personId = "" } = useSelector(selectAuthedPerson);
  const multiLocationSchedulingProps = useMultiLocationScheduling();
  // Taken once, when the list first appears, so the variables stay the same from one drawing to
  // the next. A value read anew each time would change every minute and make it another query.
  const [now] = useState(getStartOfMinuteTimestamp);
  const [filterIndex, setFilterIndex] = useState<Filter>(FILTER_BUTTONS.MATCHES);
  const result = useQuery<pickupsQuery_online_Query>(query, getPickupsVariables(personId, now));
  const { data, loading, retry } = result;
  // A shift that has begun is no longer offered.
  useMinute();
  // Runs at every drawing, so the minute's tick sorts out the begun shifts from the same answer
  // without asking the server. Both lists must share their shift objects: the cards use
  // `includes`, which compares objects and not ids, to decide whether a shift keeps its offer.
  const pickups = readPickups(data, personId);
  // `retry` serves both the failure notice and pulling the list down.
  return (
    <QueryState
      query={result}
      data={pickups}
      failed={<SomethingWentWrong caption={t("Unable to load pickups.")} retry={retry} />}
    >
      {({ matchingPickups, allPickups }) => (
        <>
          <SegmentedButtonGroup
            activeIndex={filterIndex}
            buttons={[
              {
                label: t("Matches (%{count})", { count: matchingPickups.length }),
                // Under this filter every card keeps its status. Under the other one, a shift that
                // doesn't match loses the offer on its card, though a tap still passes on the
                // unchanged shift.
                onPress: () => setFilterIndex(FILTER_BUTTONS.MATCHES),
              },
              {
                label: t("All (%{count})", { count: allPickups.length }),
                onPress: () => setFilterIndex(FILTER_BUTTONS.ALL),
              },
            ]}
            containerStyle={styles.filter}
          />
          <FlatList
            data={filterIndex === FILTER_BUTTONS.ALL ? allPickups : matchingPickups}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => (
              <ShiftSummaryCard
                shift={matchingPickups.includes(item) ? item : withoutOffer(item)}
                detailsToShow={WORK_DETAILS}
                showDate
                multiLocationSchedulingProps={multiLocationSchedulingProps}
                onPress={() => onPickupCardPress({ pushRight, shift: item })}
              />
            )}
            ListEmptyComponent={<NoPickups areOthersOffered={allPickups.length > 0} />}
            refreshControl={<PullToRefresh refreshing={loading} onRefresh={retry} color={colors.primary} />}
            contentContainerStyle={styles.cards}
          />
        </>
      )}
    </QueryState>
  );
};

/**
 * Explains an empty list in one of two ways. With 0 matches among 3 shifts, it points to the other
 * filter; with no shifts at all, it says when some will appear. Under "All" the first can't occur,
 * since the list is empty there only when `allPickups` is.
 */
const NoPickups = ({ areOthersOffered }: { readonly areOthersOffered: boolean }) => (
  <SomethingWentWrong
    icon="calendar"
    header={areOthersOffered ? t("No shift that you can take.") : t("No shifts to pick up.")}
    caption={
      areOthersOffered
        ? t('The shifts under "All" don\'t fit your roles or your own shifts.')
        : t("Shifts show here when nobody has them, or when somebody wants to give theirs away.")
    }
  />
);

/**
 * The zero minimums let a part become smaller than its content, so on the web the two share the
 * space evenly and a long list scrolls inside its part.
 */
const styles = StyleSheet.create({
  parts: { flex: 1 },
  sideBySide: { flexDirection: "row" },
  part: { flex: 1, minWidth: 0, minHeight: 0 },
  filter: { ...ROWS_COLUMN, paddingTop: 12, paddingHorizontal: 16 },
  cards: { ...ROWS_COLUMN, gap: 8, padding: 16 },
});
