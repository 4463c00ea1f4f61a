/*
 * Opens a schedule in a drawer and, if allowed, hands back a shift chosen from it. The schedule
 * comes from useSchedule, goes through markTradeable when a choice is wanted, and is drawn by
 * ScheduleView. A choice is stored first and reported only when the drawer closes.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import type { PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { ShiftStatus } from "../../enums";
import type { FormattedShift } from "../../model/records";
import { ALLOWED_IN_SCHEDULE_OF_OTHERS } from "../../model/weeks";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";
import { ScheduleView } from "./ScheduleView";
import { ALLOWED_TO_OFFER, explainUnofferable, markTradeable } from "./tradeable";
import { useSchedule } from "./useSchedule";

interface Props extends PopupProps<{ readonly selectedShift: FormattedShift }> {
  readonly personId: string;
  readonly title: string;
  /** Lets somebody choose a shift, to give it for a coworker's. */
  readonly allowCardPress?: boolean;
  /**
   * Matters only together with allowCardPress, when the shifts are checked against it.
   */
  readonly coworkerShift?: FormattedShift | null;
}

/** Somebody's schedule in a drawer beside the screen that needs it. */
export const ScheduleViewDrawer = ({
  personId,
  title,
  allowCardPress = false,
  coworkerShift,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const locationId = useSelector(selectLocationId);
  const isOwn = useSelector(selectAuthedPersonId) === personId;
  const allowed = isOwn ? undefined : ALLOWED_IN_SCHEDULE_OF_OTHERS;
  // Choosing a shift to offer takes precedence over whose schedule it is. Otherwise one's own
  // schedule passes no table, and a coworker's passes the one for others.
  const { query, myStructuredSchedule } = useSchedule(personId, allowCardPress ? ALLOWED_TO_OFFER : allowed);
  const multiLocationSchedulingProps = useMultiLocationScheduling();
  // Still null when the drawer closes means that nothing was chosen, and the popup is canceled.
  const [selectedShift, setSelectedShift] = useState<FormattedShift | null>(null);
  const choose = (shift: FormattedShift) => {
    // Disabled cards can still be pressed, so that the reason can be told. Nothing is stored and
    // the drawer stays open for another choice.
    if (shift.cardStatus === ShiftStatus.Disabled) {
      return SnackbarManager.show(explainUnofferable(shift, locationId));
    }
    setSelectedShift(shift);
    // Only asks to close. The drawer's onClose completes the popup with the stored shift, so
    // without the line above a choice would end as a cancel.
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={() => (selectedShift ? complete({ selectedShift }) : cancel())}>
      <Drawer.Header title={title} closeIcon="arrow-left" onClose={requestClose} />
      <ScheduleView
        query={query}
        schedule={
          myStructuredSchedule && allowCardPress
            ? markTradeable(myStructuredSchedule, coworkerShift, locationId)
            : myStructuredSchedule
        }
        multiLocationSchedulingProps={multiLocationSchedulingProps}
        onCardPress={allowCardPress ? choose : undefined}
      />
    </Drawer>
  );
};
