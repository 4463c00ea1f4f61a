import { t } from "../../../core/translator";
import { ShiftStatus } from "../../enums";
import { getShouldDisableShiftForConflict, getTradeConflictShiftIds } from "../../model/overlaps";
import type { AllowedShiftStatus, FormattedShift } from "../../model/records";
import { explainUntradable, isShiftForThisLocation, shiftIsNotInProgress } from "../../model/shiftRequests";
import type { StructuredSchedule } from "../../model/weeks";

/** What already takes part in something can't be offered, and a coworker's shift of a trade is not there at all. */
export const ALLOWED_TO_OFFER: AllowedShiftStatus = {
  [ShiftStatus.Disabled]: true,
  [ShiftStatus.GhostTrade]: false,
};

/**
 * The schedule of somebody who looks for a shift to give for a coworker's. Those that can't be given are disabled: whoever
 * takes the coworker's shift must not work elsewhere meanwhile.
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

/** Why one of them is disabled. */
export const explainUnofferable = (shift: FormattedShift, locationId: string | null): string =>
  explainUntradable(
    shift,
    isShiftForThisLocation(shift, locationId) ? null : t("Shift is in another location."),
  );
