/*
 * Turns a shift into the title, text, tone and actions of its request card, as seen by one person.
 * The shift's widgetStatus picks the case, and whether the shift has begun and whether the person
 * can work it narrow the actions. Shifts without a current request fall back to the outcome of
 * their last trade. Actions are only names here; the screen that shows the card carries them out.
 */
import { t } from "../../../core/translator";
import { getCoworkerName } from "../../components/shiftLooks";
import { ScheduleEventRequestStatusType as Status, ShiftStatus } from "../../enums";
import type { FormattedShift, ScheduleShiftTrade } from "../../model/records";
import { shiftIsNotInProgress } from "../../model/shiftRequests";
import { isPerson, isRequestPending } from "../../model/shiftStatus";

/** What can be done about a request. */
export type RequestAction = "cancelDrop" | "pickUp" | "cancelPickup" | "reviewTrade" | "cancelTrade";

export interface ShiftRequestStatus {
  readonly title: string;
  readonly content: string;
  readonly tone: "open" | "undecided" | "approved" | "refused";
  /**
   * The reason given with the request. The card leaves the line out when it is null or undefined.
   */
  readonly reason?: string | null;
  /** Shows how the shift would change the person's week. */
  readonly showsHours?: boolean;
  /**
   * The buttons appear in this order, and an empty list means none.
   */
  readonly actions: readonly RequestAction[];
}

/** The person's own request to pick up the shift, while it waits for a decision. */
export const findOwnPickup = (
  { pickUpRequests }: Pick<FormattedShift, "pickUpRequests">,
  personId: string | undefined,
): ScheduleShiftTrade | undefined =>
  pickUpRequests?.find(
    (request) => isRequestPending(request) && isPerson(request.requestedShiftOwner, personId),
  );

/**
 * Tells a trade from the viewer's side. If Ben asks Ana, she reads that he wants to trade and can
 * review or cancel, while he reads that he is waiting and can only cancel. Once she has accepted,
 * both wait for the manager and only cancelling is left.
 */
const getTradeStatus = (shift: FormattedShift, personId: string | undefined): ShiftRequestStatus => {
  const { swapRequest } = shift;
  const name = getCoworkerName(shift);
  const isAsked = isPerson(swapRequest?.requestedShiftOwner, personId);
  // A missing or null answer counts as not accepted.
  const isAccepted = swapRequest?.tradeAccepted === true;
  const waiting = isAsked
    ? t("%{name} wants to trade this shift with you.", { name })
    : t("Waiting on %{name}'s decision", { name });
  return {
    title: t("Trade request"),
    content: isAccepted ? t("Waiting on manager decision") : waiting,
    tone: "undecided",
    reason: swapRequest?.requestedReason,
    actions: isAsked && !isAccepted ? ["reviewTrade", "cancelTrade"] : ["cancelTrade"],
  };
};

/**
 * The entries are functions so that the text is translated when it is asked for. Denied, canceled
 * and rejected differ in their text but share the refused tone. A status without an entry yields
 * undefined.
 */
const DECISIONS: Readonly<Record<string, () => Pick<ShiftRequestStatus, "content" | "tone">>> = {
  [Status.APPROVED]: () => ({ content: t("Approved"), tone: "approved" }),
  [Status.DENIED]: () => ({ content: t("Denied"), tone: "refused" }),
  [Status.CANCELED]: () => ({ content: t("Canceled"), tone: "refused" }),
  [Status.REJECTED]: () => ({ content: t("Rejected"), tone: "refused" }),
};

/** Nothing while the request waits. */
export const getDecision = (status: string | null | undefined) => DECISIONS[status ?? ""]?.();

/** How the shift's last trade ended, for the two people in it. */
const getLastTrade = (
  { lastTradeRequest, lastTradeRequestStatus }: FormattedShift,
  personId: string | undefined,
): ShiftRequestStatus | undefined => {
  // The empty object lets a shift without a last trade pass through with both owners undefined.
  const { originalShiftOwner, requestedShiftOwner } = lastTradeRequest ?? {};
  const decision = getDecision(lastTradeRequestStatus);
  const wasInvolved = isPerson(originalShiftOwner, personId) || isPerson(requestedShiftOwner, personId);
  // Needs both a decision and a part in the trade, so other people see no card for it. The trade
  // is over, so there is nothing left to do about it.
  return decision && wasInvolved ? { title: t("Trade request"), ...decision, actions: [] } : undefined;
};

/**
 * The start is checked first: a shift that has begun is closed to everybody, whatever their role.
 */
const explainOpenShift = (shift: FormattedShift, canWorkIt: boolean): string => {
  if (!shiftIsNotInProgress(shift)) return t("This shift has already begun.");
  return canWorkIt
    ? t("You can ask to pick it up.")
    : t("It is for people who work as %{role}.", { role: shift.role?.name ?? "" });
};

/** The status of the request for a shift, told to the person who looks at it. Undefined without a request. */
export const getRequestStatus = (
  shift: FormattedShift,
  personId: string | undefined,
  canWorkIt: boolean,
): ShiftRequestStatus | undefined => {
  // Once the shift has begun, nobody can pick it up or take it back.
  const hasBegun = !shiftIsNotInProgress(shift);
  // Decides both the button and the preview of hours, so an open shift shows the hours only to
  // somebody who can ask for it.
  const canPickUp = canWorkIt && !hasBegun;
  switch (shift.widgetStatus) {
    case ShiftStatus.DropRequest:
      return {
        title: t("Drop request"),
        content: t("It stays your shift until somebody takes it."),
        tone: "undecided",
        actions: hasBegun ? [] : ["cancelDrop"],
      };
    // The reason comes from the first pending pickup request, so it is that of the person who
    // wants the shift, not of its owner.
    case ShiftStatus.DropPending:
      return {
        title: t("Drop request"),
        content: t("Somebody wants your shift. Waiting on manager decision"),
        tone: "undecided",
        reason: shift.pickUpRequests?.find(isRequestPending)?.requestedReason,
        actions: hasBegun ? [] : ["cancelDrop"],
      };
    // Both statuses are told by whether the viewer has a pending request of their own. If only Ben
    // has asked, Ana still sees an open shift and can ask for it too.
    case ShiftStatus.AvailablePickup:
    case ShiftStatus.PickupPending:
      if (findOwnPickup(shift, personId)) {
        return {
          title: t("Pickup request"),
          content: t("Waiting on manager decision"),
          tone: "undecided",
          showsHours: true,
          actions: ["cancelPickup"],
        };
      }
      return {
        title: t("Open shift"),
        content: explainOpenShift(shift, canWorkIt),
        tone: "open",
        showsHours: canPickUp,
        actions: canPickUp ? ["pickUp"] : [],
      };
    case ShiftStatus.TradeRequest:
    case ShiftStatus.TradePending:
    case ShiftStatus.GhostTrade:
      return getTradeStatus(shift, personId);
    // With no past trade of the viewer's to report, this gives undefined and the screen shows no
    // card.
    default:
      return getLastTrade(shift, personId);
  }
};
