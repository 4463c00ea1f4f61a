/*
 * Builds the scrolling body of a shift's screen: header, request card, rows of facts and
 * coworkers. The viewer's id, location and roles come from the store and, with the shift, go into
 * getRequestStatus, whose result decides whether there is a card and which buttons it has. A
 * pressed button comes back to act, which opens a screen, a dialog or the question from
 * useTakingBack.
 */
import { ScrollView, type ScrollViewProps, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Divider, Icon, ListItem, ROWS_COLUMN, useAppTheme, usePromisePortal } from "../../../components";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { getFullName } from "../../../core/text/names";
import { getDelimitedList } from "../../../core/text/text";
import { getHoursFromSeconds } from "../../../core/time/durations";
import { t } from "../../../core/translator";
import { ContactDrawer } from "../../../people/ContactDrawer";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import {
  selectAuthedPersonId,
  selectIsSchedulingAdminAndUp,
  selectLoggedInPersonRoles,
} from "../../../state/auth/personAuth";
import { explainGone } from "../../components/shiftLooks";
import { REQUEST_TYPE, ShiftStatus } from "../../enums";
import type { FormattedShift } from "../../model/records";
import {
  getDurationString,
  getHoursItemDescription,
  goToRequestView,
  hasMatchingRole,
  isShiftForAnotherLocation,
} from "../../model/shiftRequests";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type { MultiLocationScheduling } from "../../useMultiLocationScheduling";
import { ChangeLocationDialog } from "./ChangeLocationDialog";
import { getRequestStatus, type RequestAction } from "./getRequestStatus";
import { RequestStatus } from "./RequestStatus";
import { ShiftCoworkers } from "./ShiftCoworkers";
import { ShiftDetailsHeader } from "./ShiftDetailsHeader";
import { useTakingBack } from "./useTakingBack";

interface Props {
  readonly shift: FormattedShift;
  readonly multiLocationSchedulingProps?: MultiLocationScheduling;
  /**
   * Come from the frame's app bar and have to reach the ScrollView, or the bar would learn nothing
   * about scrolling.
   */
  readonly scrollProps: Pick<ScrollViewProps, "onScroll" | "scrollEventThrottle">;
}

/** All facts about a shift, and the status of the request for it. */
export const ShiftDetailsContent = ({ shift, multiLocationSchedulingProps, scrollProps }: Props) => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const { pushDown, pushRight } = useAnimatedRouter();
  const personId = useSelector(selectAuthedPersonId);
  const locationId = useSelector(selectLocationId);
  const roles = useSelector(selectLoggedInPersonRoles);
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  // Handles the cancelling actions. Its dialog has to be rendered too, which happens at the end of
  // the ScrollView.
  const takingBack = useTakingBack(shift);

  const isElsewhere = isShiftForAnotherLocation(shift, locationId);
  // The role isn't compared for a shift in another location. The pickup button can then still
  // appear, and pressing it tells the person to change locations.
  const canWorkIt = isElsewhere || hasMatchingRole(new Set(roles.map(({ id }) => id)), shift.role?.id);
  const status = getRequestStatus(shift, personId, canWorkIt);
  const act = (action: RequestAction) => {
    if (action === "reviewTrade") {
      return pushRight(getRecordPath(SCHEDULING_ROUTES.TRADE_DETAILS, shift.swapRequest?.id ?? ""));
    }
    // Only cancelDrop, cancelPickup and cancelTrade arrive here. A new action that isn't a
    // cancellation needs its own check above this line.
    if (action !== "pickUp") return takingBack.ask(action);
    // Has to come before the request opens, since a pickup can't be asked for from another
    // location.
    if (isElsewhere) return showPortal(ChangeLocationDialog, { action: t("pick it up"), shift });
    // An open shift has no owner, yet it goes in as the coworker's shift, because it isn't the
    // viewer's own. The request is given parentId, not the id of the formatted shift.
    return goToRequestView({
      type: REQUEST_TYPE.PICKUP,
      coworkerShiftId: shift.parentId,
      isCalendarRoute: false,
      push: pushDown,
    });
  };

  const { person, startTimestamp, endTimestamp } = shift;
  const isFinished = shift.cardStatus === ShiftStatus.Finished;
  // A text that replaces the assignee's name in the row, or undefined when the name can be shown.
  const gone = explainGone(shift);
  // Managers get an alert icon in place of the chevron when an unfinished shift has no assignee,
  // or has one for whom there is a text in gone. For an open shift tomorrow, a manager sees the
  // alert and others see the chevron. Finished shifts never get it, as nobody can be found for
  // them any more.
  const lacksSomebody = (!person || gone !== undefined) && !isFinished && isManager;
  // Looks only at person, so the contact still opens when the row shows the text from gone.
  // Without a person, a short message explains why nothing opens.
  const openContact = () =>
    person ? showPortal(ContactDrawer, { person }) : SnackbarManager.show(t("Nobody works this shift yet."));
  // Facts without a value drop out together with their dividers, so a shift without a role has no
  // empty row. The titles are also the React keys and have to stay different from each other.
  const rows = [
    { title: t("Location"), description: shift.location?.name },
    { title: t("Role"), description: shift.role?.name },
    { title: t("Station"), description: getDelimitedList(shift.stations) },
  ].filter(({ description }) => description);
  return (
    <ScrollView {...scrollProps} contentContainerStyle={styles.content}>
      <ShiftDetailsHeader
        startTimestamp={startTimestamp}
        endTimestamp={endTimestamp}
        endTimeEstimated={shift.endTimeEstimated}
        isFinished={isFinished}
        locationId={shift.location?.id}
        multiLocationSchedulingProps={multiLocationSchedulingProps}
      />
      {status && <RequestStatus shift={shift} status={status} onPress={act} />}
      <View>
        <ListItem
          title={t("Assignee")}
          description={gone ?? (person ? getFullName(person) : t("Not assigned"))}
          onPress={openContact}
          right={
            lacksSomebody ? (
              <View testID="no-assignee-alert-icon">
                <Icon name="alert" color={colors.yellow700} />
              </View>
            ) : (
              <View testID="chevron-right-icon">
                <Icon name="chevron-right" color={colors.gray800} />
              </View>
            )
          }
        />
        {rows.map(({ title, description }) => (
          <View key={title}>
            <Divider />
            <ListItem title={title} description={description} />
          </View>
        ))}
        <Divider />
        <ListItem
          title={getDurationString(
            getHoursFromSeconds(endTimestamp - startTimestamp),
            false,
            shift.endTimeEstimated,
          )}
          description={getHoursItemDescription(shift.isVolume)}
        />
      </View>
      <ShiftCoworkers shift={shift} />
      {takingBack.dialog}
    </ScrollView>
  );
};

/**
 * ROWS_COLUMN is spread first, so the gap and padding given here win over any in it.
 */
const styles = StyleSheet.create({ content: { ...ROWS_COLUMN, gap: 24, padding: 16 } });
