/*
 * Shows the first few shifts that the person could pick up, in a strip that scrolls sideways. The
 * query, its variables, the reading of the answer and the reaction to a press all come from the
 * pickups screen, so a change there shows here too. The matching shifts go through
 * `DashboardSection`, which draws the strip when there are some.
 */
import { useMemo } from "react";
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { t } from "../../../core/translator";
import { selectAuthedPerson } from "../../../state/auth/personAuth";
import { EmptyStateCard } from "../../components/EmptyStateCard";
import { WORK_DETAILS } from "../../components/shiftDetails";
import { ShiftSummaryCard } from "../../components/ShiftSummaryCard";
import { LOG_INDICES } from "../../constants";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";
import type { pickupsQuery_online_Query } from "../pickups/__generated__/pickupsQuery_online_Query.graphql";
import { onPickupCardPress, readPickups } from "../pickups/getPickups";
import { getPickupsVariables, query } from "../pickups/pickupsQuery";
import { CardStrip } from "./CardStrip";
import { DashboardSection } from "./DashboardSection";
import { useDashboardQuery } from "./useDashboardQuery";

/**
 * The cut is made when drawing and not in the query: of nine matching shifts six become cards, and
 * the button at the end of the strip leads to the rest. With four, all of them are shown.
 */
const MAX_PICKUPS_TO_DISPLAY = 6;

/** The first shifts that the person could pick up. */
export const PickupsSection = () => {
  // The empty string stands in for an undefined id, as the calls below need a string.
  const { id: personId = "" } = useSelector(selectAuthedPerson);
  const { pushRight } = useAnimatedRouter();
  const multiLocationSchedulingProps = useMultiLocationScheduling();
  const result = useDashboardQuery<pickupsQuery_online_Query>(query, (now) =>
    getPickupsVariables(personId, now),
  );
  const { data } = result;
  // Kept between renders, so the answer is read again only when it or the person changes. Without
  // an answer the result is undefined and not an empty list.
  const pickups = useMemo(() => readPickups(data, personId)?.matchingPickups, [data, personId]);
  // The header, the empty card and the end of the strip all lead here.
  const goToPickups = () => pushRight(SCHEDULING_ROUTES.PICKUPS);
  return (
    <DashboardSection
      title={t("Pickups")}
      subtitle={t("Work extra hours.")}
      onPress={goToPickups}
      signature={LOG_INDICES.DASHBOARD_VIEW_PICKUPS_LOADING}
      query={result}
      data={pickups}
      empty={
        <EmptyStateCard
          iconName="calendar"
          title={t("No shifts to pick up")}
          description={t("Shifts that you can take will show here.")}
          accessibilityLabel={t("View pickups")}
          onPress={goToPickups}
        />
      }
    >
      {(shifts) => (
        <CardStrip onViewAllPress={goToPickups}>
          {shifts.slice(0, MAX_PICKUPS_TO_DISPLAY).map((shift) => (
            <ShiftSummaryCard
              key={shift.id}
              shift={shift}
              detailsToShow={WORK_DETAILS}
              showDate
              multiLocationSchedulingProps={multiLocationSchedulingProps}
              onPress={() => onPickupCardPress({ pushRight, shift })}
              containerStyle={styles.card}
            />
          ))}
        </CardStrip>
      )}
    </DashboardSection>
  );
};

/**
 * Content of a horizontal scroll view has no screen width to fill, so each card needs a width of
 * its own.
 */
const styles = StyleSheet.create({ card: { width: 288 } });
