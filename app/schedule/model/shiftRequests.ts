/*
 * Decides whether a shift can be dropped or traded, explains why not, and opens the view for a
 * request. The decision reads `widgetStatus` and not `cardStatus`, since a card may show a dropped
 * shift as a plain one. `explainUntradable` doesn't decide anything: it gives a reason for
 * whatever shift it gets, so call it only for one already found untradable.
 */
import { toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { stringifyQuery } from "../../router/queryString";
import { type RequestType, ShiftStatus } from "../enums";
import { SCHEDULING_ROUTES } from "../paths";
import type { FormattedShift } from "./records";
import { isRequestPending } from "./shiftStatus";

// Rules on what people can ask for with a shift.

export const shiftIsNotInProgress = ({ startTimestamp }: Pick<FormattedShift, "startTimestamp">): boolean =>
  nowInSeconds() < startTimestamp;

/**
 * Pending requests count only while the shift is released, so those left on a shift that was taken
 * back don't block it. A released shift nobody has asked for passes here, but its status stops it
 * in `isActionMenuEnabled`.
 */
const shiftHasNoRequests = ({
  swapRequest,
  isReleased,
  pickUpRequests,
}: Pick<FormattedShift, "swapRequest" | "isReleased" | "pickUpRequests">): boolean =>
  !swapRequest && !(isReleased && pickUpRequests?.some(isRequestPending));

export const hasMatchingRole = (roleIds: ReadonlySet<string>, roleId: string | null | undefined): boolean =>
  !!roleId && roleIds.has(roleId);

type Placed = Pick<FormattedShift, "location">;

/** `locationId` is the device's id in the database, no global id. */
export const isShiftForThisLocation = ({ location }: Placed, locationId: string | null): boolean =>
  locationId !== null && location?.id === toGlobalId("Location", locationId);

/**
 * Also true if the device has no location or the shift names none. `isActionMenuEnabled` then
 * doesn't ask for a matching role.
 */
export const isShiftForAnotherLocation = (shift: Placed, locationId: string | null): boolean =>
  !isShiftForThisLocation(shift, locationId);

/** Whether the shift can be dropped or traded. */
export const isActionMenuEnabled = (
  shift: FormattedShift,
  roleIds: ReadonlySet<string>,
  locationId: string | null,
): boolean =>
  shiftIsNotInProgress(shift) &&
  (shift.widgetStatus === ShiftStatus.Scheduled || shift.widgetStatus === ShiftStatus.Mine) &&
  shiftHasNoRequests(shift) &&
  (hasMatchingRole(roleIds, shift.role?.id) || isShiftForAnotherLocation(shift, locationId));

/** Why a shift can't be traded. `special` is a reason that only the caller knows. */
export const explainUntradable = (shift: FormattedShift, special: string | null): string => {
  // The order sets which reason wins: a shift that has begun gives this one even if it is also
  // released. A start equal to the current second counts as begun.
  if (!shiftIsNotInProgress(shift)) return t("This shift has already begun.");
  if (shift.isReleased || shift.swapRequest)
    return t("Somebody has already asked for a change of this shift.");
  return special ?? t("One of you would work two shifts at the same time.");
};

interface ShiftRequest {
  readonly type: RequestType;
  readonly push: (path: string) => void;
  // Both are a shift's `parentId`.
  readonly myShiftId?: string | null;
  readonly coworkerShiftId?: string | null;
  /** These lead back to the calendar and day from which the request was opened. */
  readonly isCalendarRoute?: boolean;
  readonly dayTimestamp?: number | string | null;
  readonly groupBy?: string | null;
}

export const goToRequestView = ({
  type,
  push,
  myShiftId,
  coworkerShiftId,
  ...origin
}: ShiftRequest): void => {
  // An empty id becomes null like a missing one, so that the address leaves it out.
  const shifts = { myShiftId: myShiftId || null, coworkerShiftId: coworkerShiftId || null };
  push(`${SCHEDULING_ROUTES.REQUEST_SHIFT}/${type}?${stringifyQuery({ ...shifts, ...origin })}`);
};

export const getDurationString = (count: number, isToBeDetermined: boolean, isEstimated: boolean): string => {
  // Comes first because an open length has no number to show, estimated or not.
  if (isToBeDetermined) return `${t("Duration to be determined")} (TBD)`;
  return isEstimated
    ? t({ one: "1 hour shift (estimated)", other: "%{count} hour shift (estimated)" }, { count })
    : t({ one: "1 hour shift", other: "%{count} hour shift" }, { count });
};

export const getHoursItemDescription = (isVolume: boolean | null | undefined): string | undefined =>
  isVolume ? t("Shift may end earlier at manager's discretion based on store volume.") : undefined;
