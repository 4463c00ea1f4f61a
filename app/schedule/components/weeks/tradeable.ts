import { t } from "../../../core/translator";
import { ShiftStatus } from "../../enums";
import { getShouldDisableShiftForConflict, getTradeConflictShiftIds } from "../../model/overlaps";
import type { AllowedShiftStatus, FormattedShift } from "../../model/records";
import { explainUntradable, isShiftForThisLocation, shiftIsNotInProgress } from "../../model/shiftRequests";
import type { StructuredSchedule } from "../../model/weeks";

/** Disables shifts that are part of a request already, and leaves out a coworker's shift of a trade. */
export const ALLOWED_TO_OFFER: AllowedShiftStatus = {
  [ShiftStatus.Disabled]: true,
  [ShiftStatus.GhostTrade]: false,
};

/**
 * The schedule in which somebody looks for a shift to give for a coworker's. Shifts that can't be given are disabled,
 * such as those with which one of the two would work twice at the same time.
 */
export const markTradeable = (
  schedule: StructuredSchedule,
  coworkerShift: FormattedShift | null | undefined,
  locationId: string | null,
): StructuredSchedule => {
  const own = schedule.flatMap((week) => week.data.flatMap((day) => day.shifts));
  const conflicts = getTradeConflictShiftIds(
    own.map((scheduleShift) => ({ node: { scheduleShift } })),
    [],
    coworkerShift,
  );
  const mark = (shift: FormattedShift): FormattedShift => {
    const canBeGiven =
      shiftIsNotInProgress(shift) &&
      isShiftForThisLocation(shift, locationId) &&
      !getShouldDisableShiftForConflict({ ...conflicts, shift });
    return canBeGiven ? shift : { ...shift, cardStatus: ShiftStatus.Disabled };
  };
  return schedule.map((week) => ({
    ...week,
    data: week.data.map((day) => ({ ...day, shifts: day.shifts.map(mark) })),
  }));
};

/** Why a shift is disabled in that schedule. */
export const explainUnofferable = (shift: FormattedShift, locationId: string | null): string =>
  explainUntradable(
    shift,
    isShiftForThisLocation(shift, locationId) ? null : t("Shift is in another location."),
  );
