/*
 * Turns schedule events into rows that tell the person about pickups and trades. The type of an
 * event picks a teller from `TELL`, which words the title, status and description from the
 * person's side and names the shift to open. `buildRecentActivityData` then adds what both kinds
 * share: the id, the people, the times and the press handler. Events of other types, or without a
 * trade record, are dropped on the way.
 */
import type { IconName } from "../../../components";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { getConnectionNodes } from "../../../graphql/client/connections";
import { ScheduleEventRequestStatusType as Status, ScheduleEventType } from "../../enums";
import { timestampToCompactTitle } from "../../model/dates";
import type { Connection, SchedulePerson, ScheduleShift, ScheduleShiftTrade } from "../../model/records";
import { getShiftsOfTrade, isPerson } from "../../model/shiftStatus";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { getStatusText, type ShortOrLong } from "./getStatusText";

interface Trade extends ScheduleShiftTrade {
  readonly approver?: SchedulePerson | null;
  readonly canceler?: SchedulePerson | null;
}

interface ActivityEvent {
  readonly type?: string | null;
  readonly submitTimestamp?: number | null;
  readonly updateTimestamp?: number | null;
  readonly scheduleShiftTrade?: Trade | null;
}

/** A request that the person takes part in, told from their side. */
export interface RecentActivity {
  readonly id: string;
  readonly title: ShortOrLong;
  readonly iconName: IconName;
  readonly status: ScheduleShiftTrade["status"];
  readonly statusText: ShortOrLong;
  /** Nobody but the person can go on with the request. */
  readonly isWaitingOnMe: boolean;
  /** Each shift on a line of its own. */
  readonly description: readonly string[];
  readonly people: readonly SchedulePerson[];
  readonly submitTimestamp: number | null | undefined;
  readonly updateTimestamp: number | null | undefined;
  /** Opens the request's shift. */
  readonly onPress: () => void;
}

/** The part that differs between pickups and trades. */
type Told = Pick<RecentActivity, "title" | "iconName" | "statusText" | "isWaitingOnMe" | "description"> & {
  readonly shift: ScheduleShift | null | undefined;
};

const getStart = (shift: ScheduleShift | null | undefined): string =>
  shift?.startTimestamp == null ? t("a shift that is gone") : timestampToCompactTitle(shift.startTimestamp);

const sameEverywhere = (text: string): ShortOrLong => ({ long: text, short: text });

/**
 * The names and the cancel flag are read alike for both kinds. The coworker is left to the
 * tellers, because the owner fields change their roles between a pickup and a trade.
 */
const getNames = ({ status, approver, canceler }: Trade, personId: string) => ({
  status,
  managerName: approver?.firstName,
  cancelerName: canceler?.firstName,
  wasCanceledByMe: isPerson(canceler, personId),
});

/** Of all who wanted the person's shift, one has got it. That the others have not is no news for the person. */
const isAboutOthers = ({ status, requestedShiftOwner, scheduleShift }: Trade, personId: string): boolean =>
  status === Status.DENIED &&
  !isPerson(requestedShiftOwner, personId) &&
  scheduleShift?.person != null &&
  !isPerson(scheduleShift.person, personId);

/** Tells of a shift that was dropped or open, and that somebody wants to take over. */
const tellPickup = (trade: Trade, personId: string): Told => {
  // In a pickup the requested owner is the one who asks, and the original owner is the one who
  // gave the shift up. To anybody but the asker it is told as a drop request.
  const wasRequestedByMe = isPerson(trade.requestedShiftOwner, personId);
  const coworkerName = trade.originalShiftOwner?.firstName;
  return {
    title: sameEverywhere(wasRequestedByMe ? t("Pickup request") : t("Drop request")),
    iconName: wasRequestedByMe ? "plus" : "sort-clock-ascending-outline",
    statusText: getStatusText({ ...getNames(trade, personId), wasRequestedByMe, coworkerName }),
    isWaitingOnMe: false,
    description: [t("Shift: %{time}", { time: getStart(trade.scheduleShift) })],
    shift: trade.scheduleShift,
  };
};

const tellTrade = (trade: Trade, personId: string): Told => {
  const { status, scheduleShift, requestedShift } = trade;
  // The other way round than in a pickup: here the original owner asks and the requested owner is
  // the coworker who has to answer.
  const wasRequestedByMe = isPerson(trade.originalShiftOwner, personId);
  const coworkerName = trade.requestedShiftOwner?.firstName;
  const [askersShift, coworkersShift] = getShiftsOfTrade(trade);
  return {
    title: sameEverywhere(t("Trade request")),
    iconName: "swap-horizontal",
    statusText: getStatusText({ ...getNames(trade, personId), wasRequestedByMe, coworkerName }),
    isWaitingOnMe: status === Status.PENDING_ACCEPTANCE && !wasRequestedByMe,
    description: [t("%{time} for", { time: getStart(scheduleShift) }), getStart(requestedShift)],
    shift: wasRequestedByMe ? askersShift : coworkersShift,
  };
};

/**
 * To support another type of event, add its teller here. The record's type claims a teller for any
 * key, but an unlisted one gives undefined, which the builder has to check.
 */
const TELL: Readonly<Record<string, typeof tellPickup>> = {
  [ScheduleEventType.SHIFT_TRADE_PICKUP]: tellPickup,
  [ScheduleEventType.SHIFT_TRADE_SWAP]: tellTrade,
};

/** Keeps the order of the server. Events that are no requests of the person's for shifts are left out. */
export const buildRecentActivityData = (
  allScheduleEvents: Connection<ActivityEvent>,
  personId: string,
  pushRight?: (path: string) => void,
): readonly RecentActivity[] =>
  getConnectionNodes(allScheduleEvents).flatMap(
    ({ type, scheduleShiftTrade: trade, submitTimestamp, updateTimestamp }) => {
      const tell = TELL[type ?? ""];
      // The check for others applies to pickups alone. If Ana gave up a shift that Ben now has,
      // the denial of Cai's request is dropped for her. While the shift is still Ana's, or
      // nobody's, the denial is shown.
      if (!tell || !trade || (tell === tellPickup && isAboutOthers(trade, personId))) return [];
      // The shift is taken out here, so that it serves the press handler and does not end up in
      // the activity.
      const { shift, ...told } = tell(trade, personId);
      // A shift without a parent id has no path to open, so the person gets a message instead of a
      // dead press.
      const onPress = () =>
        shift?.parentId
          ? pushRight?.(getRecordPath(SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS, shift.parentId))
          : SnackbarManager.show(t("This shift is not there any more."));
      // The order here is the order of the avatars. Missing people are filtered out below, but the
      // same person is not merged if two fields name them.
      const people = [trade.approver, trade.requestedShiftOwner, trade.originalShiftOwner];
      return {
        ...told,
        id: trade.id,
        status: trade.status,
        people: people.filter((person) => person != null),
        submitTimestamp,
        updateTimestamp,
        onPress,
      };
    },
  );
