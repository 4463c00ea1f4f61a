/*
 * Keeps what somebody has entered for a drop, trade or pickup, and sends it through `sendRequest`.
 * The shifts in use are the preselected ones overlaid with whatever was picked or removed in the
 * drawers, each of which resolves a promise with its result. From these and the reason, each
 * render works out what is missing. `submit` saves only when nothing is, and a successful save
 * shows a message and closes the screen.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { ScheduleViewDrawer } from "../../components/weeks/ScheduleViewDrawer";
import { REQUEST_TYPE, type RequestType } from "../../enums";
import type { FormattedShift } from "../../model/records";
import { useAnimatedRouter } from "../../router";
import { useSchedulingReview } from "../../useSchedulingReview";
import { validateReason } from "../../validateReason";
import { CalendarViewSelectDrawerWrapper } from "../calendar/CalendarViewSelectDrawerWrapper";
import { SelectedShiftDrawer } from "../calendar/SelectedShiftDrawer";
import { getRequestTexts } from "./requestTexts";
import { sendRequest } from "./sendRequest";

export interface RequestShifts {
  readonly yourShift: FormattedShift | null;
  readonly coworkerShift: FormattedShift | null;
}

/** The state of a request for shifts, and its sending. It begins with the shifts from which somebody has opened it. */
export const useShiftRequest = (requestType: RequestType, preselected: RequestShifts) => {
  const { showPortalAsync } = usePromisePortal();
  const { goBackUp } = useAnimatedRouter();
  const requestReview = useSchedulingReview();
  const personId = useSelector(selectAuthedPersonId) ?? "";
  // Holds only the changes to `preselected`. An absent key means untouched, while null means that
  // the shift was removed.
  const [chosen, setChosen] = useState<Partial<RequestShifts>>({});
  const [reason, setReason] = useState("");
  const [hasTried, setHasTried] = useState(false);

  // Later keys win, even when they are null. If A is preselected as `yourShift`, `{}` keeps A, but
  // `{ yourShift: null }` leaves no shift.
  const shifts = { ...preselected, ...chosen };
  const { yourShift, coworkerShift } = shifts;
  const isPickup = requestType === REQUEST_TYPE.PICKUP;
  // The shifts are flagged with booleans, but `reason` is a text, where an empty one means that
  // nothing is wrong with it.
  const missing = {
    yourShift: !isPickup && !yourShift,
    coworkerShift: requestType !== REQUEST_TYPE.DROP && !coworkerShift,
    reason: isPickup ? "" : validateReason(reason),
  };
  // Merges into the latest state instead of the one seen when a drawer was opened, so that a
  // result which arrives late does not undo another choice.
  const take = (shift: Partial<RequestShifts>) => setChosen((others) => ({ ...others, ...shift }));

  const chooseOwn = async () => {
    const title = t("Select a shift to trade...");
    const drawer = { personId, title, allowCardPress: true, coworkerShift };
    const { data } = await showPortalAsync(ScheduleViewDrawer, drawer);
    // Without `data` the drawer has brought no choice, and the shift stays as it was.
    if (data) take({ yourShift: data.selectedShift });
  };
  const chooseCoworkers = async () => {
    const title = t("Select a shift to trade...");
    const drawer = { title, mySelectedShift: yourShift };
    const { data } = await showPortalAsync(CalendarViewSelectDrawerWrapper, drawer);
    if (data) take({ coworkerShift: data.selectedShift });
  };
  const view = async (which: keyof RequestShifts) => {
    const shift = shifts[which];
    if (!shift) return;
    const { data } = await showPortalAsync(SelectedShiftDrawer, { shift, readonly: isPickup });
    // Stores null instead of deleting the key, because otherwise a preselected shift would come
    // back.
    if (data?.shouldRemoveShift) take({ [which]: null });
  };

  const { save, isSaving } = useSave(
    async (commit) => {
      // Has to come first and be awaited: if it rejects, neither the message nor the way back
      // follows, so the entered request stays on the screen.
      await sendRequest(commit, { requestType, ...shifts, reason });
      SnackbarManager.show(getRequestTexts(requestType).done);
      goBackUp();
      if (requestType !== REQUEST_TYPE.DROP) void requestReview();
    },
    { event: "SHIFT_REQUEST_NOT_SUBMITTED", text: explainFailure(t("Server error")) },
  );
  const submit = () => {
    // Set before the check, so that a submit which is held back makes `missing` visible.
    setHasTried(true);
    if (!missing.yourShift && !missing.coworkerShift && missing.reason === "") void save();
  };
  // `isChanged` counts the keys of `chosen`, not their values, so removing a preselected shift is
  // a change too. Picking the same shift again also counts as one.
  return {
    yourShift,
    coworkerShift,
    chooseOwn,
    chooseCoworkers,
    view,
    reason,
    setReason,
    /** The fields that are still empty, from top to bottom, once somebody has tried to send the request. */
    missing: hasTried ? missing : null,
    isChanged: reason !== "" || Object.keys(chosen).length > 0,
    submit,
    isSubmitting: isSaving,
  };
};
