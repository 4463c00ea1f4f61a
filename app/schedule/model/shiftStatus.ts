import { nowInSeconds } from "../../core/time";
import { ScheduleEventRequestStatusType, ShiftStatus } from "../enums";
import type { AllowedShiftStatus, PersonId, SchedulePerson, ScheduleShift } from "./records";

/** False where either is missing: when nobody is signed in, an open shift is nobody's. */
export const isPerson = (person: SchedulePerson | null | undefined, personId: PersonId): boolean =>
  !!personId && person?.id === personId;

/** The statuses that cards may show unless the caller allows more or fewer. */
const ALWAYS_ALLOWED: AllowedShiftStatus = {
  [ShiftStatus.PickupPending]: true,
  [ShiftStatus.AvailablePickup]: true,
  [ShiftStatus.Scheduled]: true,
  [ShiftStatus.Finished]: true,
};

export const allowAllShiftStatus: AllowedShiftStatus = Object.fromEntries(
  Object.values(ShiftStatus).map((status) => [status, true]),
);

/** Whether a request waits for a coworker or for a manager. */
export const isRequestPending = ({ status }: { readonly status?: string | null }): boolean =>
  status === ScheduleEventRequestStatusType.PENDING_ACCEPTANCE ||
  status === ScheduleEventRequestStatusType.PENDING_APPROVAL;

interface TradedShifts<Shift> {
  readonly status?: string | null;
  readonly scheduleShift?: Shift;
  readonly requestedShift?: Shift;
}

/** What the two people of a trade have, first whoever has asked for it. Since the approval each has the other's shift. */
export const getShiftsOfTrade = <Shift>({ status, scheduleShift, requestedShift }: TradedShifts<Shift>) =>
  status === ScheduleEventRequestStatusType.APPROVED
    ? ([requestedShift, scheduleShift] as const)
    : ([scheduleShift, requestedShift] as const);

interface TradeShift {
  readonly shift: ScheduleShift;
  readonly isShiftMine: boolean;
  readonly personId: PersonId;
  readonly allowedShiftStatus: AllowedShiftStatus;
}

const determineStatusForTradeShift = ({
  shift: { swapRequest },
  isShiftMine,
  personId,
  allowedShiftStatus,
}: TradeShift): ShiftStatus => {
  const isOffering = isPerson(swapRequest?.originalShiftOwner, personId);
  const isAsked = isPerson(swapRequest?.requestedShiftOwner, personId);
  if (!swapRequest || !(isOffering || isAsked)) return ShiftStatus.Scheduled;
  if (!isShiftMine && allowedShiftStatus.ghostTrade) return ShiftStatus.GhostTrade;
  if (!isShiftMine && !allowedShiftStatus.tradeRequest) return ShiftStatus.Scheduled;
  // Somebody who offers their own shift can only wait.
  const isWaiting = swapRequest.tradeAccepted || (isOffering && isShiftMine);
  return isWaiting ? ShiftStatus.TradePending : ShiftStatus.TradeRequest;
};

/** The status of a shift that was given away, or that nobody has. */
const determineStatusForActiveDropPickupShifts = (
  { isReleased, pickUpRequests }: ScheduleShift,
  isShiftMine: boolean,
  personId: PersonId,
): ShiftStatus => {
  const isPending = pickUpRequests?.some(isRequestPending) ?? false;
  if (isShiftMine) return isPending ? ShiftStatus.DropPending : ShiftStatus.DropRequest;
  const hasAsked = pickUpRequests?.some(({ requestedShiftOwner }) => isPerson(requestedShiftOwner, personId));
  return isReleased && isPending && hasAsked ? ShiftStatus.PickupPending : ShiftStatus.AvailablePickup;
};

interface Viewed {
  readonly shift: ScheduleShift;
  /** The person who looks at the shift. */
  readonly personId: PersonId;
  /** Changes `ALWAYS_ALLOWED` for this card. */
  readonly allowedStatus?: AllowedShiftStatus;
}

interface CardStatus {
  readonly cardStatus: ShiftStatus;
  readonly widgetStatus: ShiftStatus;
}

export const determineShiftStatus = ({ shift, personId, allowedStatus }: Viewed): CardStatus => {
  const allowed = { ...ALWAYS_ALLOWED, ...allowedStatus };
  const isShiftMine = isPerson(shift.person, personId);

  const findStatus = (): ShiftStatus => {
    if (shift.endTimestamp != null && shift.endTimestamp < nowInSeconds()) return ShiftStatus.Finished;
    if (shift.isReleased || !shift.person) {
      return determineStatusForActiveDropPickupShifts(shift, isShiftMine, personId);
    }
    return determineStatusForTradeShift({ shift, isShiftMine, personId, allowedShiftStatus: allowed });
  };

  const status = findStatus();
  const isDisabled =
    (allowed.disabled && status !== ShiftStatus.Scheduled) || (allowed.disabledMine && isShiftMine);
  const widgetStatus = isDisabled ? ShiftStatus.Disabled : status;
  const isShownAsMine =
    allowed.mine &&
    isShiftMine &&
    widgetStatus !== ShiftStatus.Disabled &&
    widgetStatus !== ShiftStatus.Finished;
  if (isShownAsMine) return { cardStatus: ShiftStatus.Mine, widgetStatus };
  return { cardStatus: allowed[widgetStatus] ? widgetStatus : ShiftStatus.Scheduled, widgetStatus };
};
