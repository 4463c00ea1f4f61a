/*
 * Turns events of the schedule into the rows of the manager's list of requests. `getRequestRows`
 * sends each event through `rowsOf`, which finds the requests in it and gives none, one or two
 * rows. Swaps and pickups have builders of their own, because they involve several persons or
 * shifts, while availability rows are built in place. In the end rows with the same id become one,
 * so a request that hangs on two shifts is listed once.
 */
import { t } from "../../../core/translator";
import { getFullName } from "../../../people/display";
import type { RequestPerson } from "../../components/MultiUserAvatar";
import { getSubtitleForTimeOff } from "../../components/requestStatus";
import { ScheduleAvailabilityType, ScheduleEventRequestStatusType as Status } from "../../enums";
import { formatTimeRange, formatTimestamp, SCHEDULE_FORMATS } from "../../model/dates";
import { getShiftsOfTrade, isRequestPending } from "../../model/shiftStatus";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { getTimeOffTimeFrame } from "../../timeOff/span";
import type { requestFields_event$data } from "./__generated__/requestFields_event.graphql";

/**
 * Without the fragment's marker, plain data from an unmasked spread fits the type too.
 */
type Event = Omit<requestFields_event$data, " $fragmentType">;
type Trade = NonNullable<Event["scheduleShiftTrade"]>;
type Person = RequestPerson | null | undefined;

export interface RequestRow {
  /** The id of the request, not of a shift: a trade has two. */
  readonly id: string;
  /**
   * Where a tap on the row leads; the kind of request decides which screen that is.
   */
  readonly path: string;
  /** The person who asks, for a screen that reads more about them. */
  readonly personId?: string;
  readonly title: string;
  readonly subtitle: string;
  readonly status: string | null | undefined;
  /**
   * One text for each shift or span: two for a swap, one for a pickup.
   */
  readonly timeFrames: readonly string[];
  readonly submitTimestamp: number | null | undefined;
  readonly persons: readonly Person[];
}

type Shift =
  | { readonly startTimestamp?: number | null; readonly endTimestamp?: number | null }
  | null
  | undefined;

/** A time such as "Wed, Mar 11, 9:00 AM – 5:00 PM". */
const getShiftTime = (shift: Shift): readonly string[] => {
  const { startTimestamp, endTimestamp } = shift ?? {};
  // A shift without a start or an end adds no text, so a row can have fewer times than persons.
  // Comparing with `null` lets a timestamp of 0 through.
  if (startTimestamp == null || endTimestamp == null) return [];
  const day = formatTimestamp(startTimestamp, SCHEDULE_FORMATS.DAY);
  return [`${day}, ${formatTimeRange(startTimestamp, endTimestamp)}`];
};

/**
 * Two persons read "Ana Ruiz, Ben Adler", three read "3 people".
 */
const listNames = (persons: readonly Person[]): string =>
  persons.length > 2
    ? t({ one: "%{count} person", other: "%{count} people" }, { count: persons.length })
    : persons.map((person) => getFullName(person)).join(", ");

interface Words {
  readonly waiting: string;
  readonly approved: string;
  readonly denied: string;
}

/**
 * A status that is missing or unknown reads as waiting.
 */
const getSubtitle = (status: string | null | undefined, { waiting, approved, denied }: Words): string => {
  if (status === Status.APPROVED) return approved;
  return status === Status.DENIED ? denied : waiting;
};

/**
 * Names stand with the original owner first, and the times come in the order that
 * `getShiftsOfTrade` gives. That order depends on the status: after the approval the two times
 * change places, as each person has the other's shift.
 */
const rowOfSwap = (trade: Trade, submitTimestamp: number | null | undefined): RequestRow => {
  const persons = [trade.originalShiftOwner, trade.requestedShiftOwner];
  return {
    id: trade.id,
    path: getRecordPath(SCHEDULING_ROUTES.MANAGE_SWAP, trade.id),
    title: listNames(persons),
    subtitle: getSubtitle(trade.status, {
      waiting: t("Want to trade shifts"),
      approved: t("Trade approved"),
      denied: t("Trade denied"),
    }),
    status: trade.status,
    timeFrames: getShiftsOfTrade(trade).flatMap(getShiftTime),
    submitTimestamp,
    persons,
  };
};

/** One row for everybody who wants to pick up the same shift. */
const rowOfPickups = (
  shift: Shift & { readonly parentId?: string | null },
  pickups: readonly Pick<Trade, "id" | "status" | "requestedShiftOwner">[],
  submitTimestamp: number | null | undefined,
): RequestRow => {
  const persons = pickups.map(({ requestedShiftOwner }) => requestedShiftOwner);
  // The first pickup speaks for all of them. That holds because `rowsOf` passes either pending
  // ones alone or a single decided one.
  const status = pickups[0]?.status;
  const [{ id } = { id: "" }] = pickups;
  // Leads to the shift by its `parentId`, not to one pickup: "family of 80-84" becomes
  // `/managePickup/family%20of%2080-84`.
  const path = getRecordPath(SCHEDULING_ROUTES.MANAGE_PICKUP, shift.parentId ?? "");
  // A single pickup is also named in the query of the path. With several, the path stands for the
  // shift, and none of them is singled out.
  return {
    id,
    path: pickups.length === 1 ? `${path}?scheduleShiftTradeId=${encodeURIComponent(id)}` : path,
    title: listNames(persons),
    subtitle: getSubtitle(status, {
      waiting: t(
        { one: "Wants to pick up a shift", other: "Want to pick up a shift" },
        { count: pickups.length },
      ),
      approved: t("Pickup approved"),
      denied: t("Pickup denied"),
    }),
    status,
    timeFrames: getShiftTime(shift),
    submitTimestamp,
    persons,
  };
};

/** One row for each request in an event of the schedule. */
const rowsOf = (event: Event): readonly RequestRow[] => {
  const { submitTimestamp, scheduleShift, scheduleShiftTrade, scheduleAvailability } = event;
  // A shift can carry a swap and pickups at once, which gives two rows. Requests on it that are
  // already decided are dropped, so a shift without a waiting one gives no row.
  if (scheduleShift) {
    const { swapRequest, pickUpRequests } = scheduleShift;
    const pickups = pickUpRequests?.filter(isRequestPending) ?? [];
    return [
      ...(swapRequest && isRequestPending(swapRequest) ? [rowOfSwap(swapRequest, submitTimestamp)] : []),
      ...(pickups.length > 0 ? [rowOfPickups(scheduleShift, pickups, submitTimestamp)] : []),
    ];
  }
  // Here the trade is the event itself and may be decided, so its status isn't checked. With a
  // `requestedShift` it is a swap, otherwise a pickup by one person; lacking both shifts, it gives
  // no row.
  if (scheduleShiftTrade) {
    const { scheduleShift: shift, requestedShift } = scheduleShiftTrade;
    if (requestedShift) return [rowOfSwap(scheduleShiftTrade, submitTimestamp)];
    return shift ? [rowOfPickups(shift, [scheduleShiftTrade], submitTimestamp)] : [];
  }
  if (scheduleAvailability) {
    const { id, person, status, type } = scheduleAvailability;
    const isTimeOff = type === ScheduleAvailabilityType.Timeoff;
    return [
      {
        id,
        path: getRecordPath(SCHEDULING_ROUTES.MANAGE_TIMEOFF, id),
        title: getFullName(person),
        subtitle: isTimeOff ? getSubtitleForTimeOff(status) : t("Can't work"),
        status,
        timeFrames: [getTimeOffTimeFrame(scheduleAvailability)],
        submitTimestamp,
        persons: [person],
      },
    ];
  }
  const { scheduleAvailabilityGroup: group, scheduleAvailabilityException: exception } = event;
  // The group goes first if an event has both, and `group` then also picks the path and the words
  // below.
  const request = group ?? exception;
  if (!request) return [];
  // Missing times are left out. With a start and an end the row reads like "Wed, Mar 11 – Fri, Mar
  // 13", with a start alone like "From Wed, Mar 11".
  const days = [request.startTimestamp, request.endTimestamp].flatMap((time) =>
    time == null ? [] : formatTimestamp(time, SCHEDULE_FORMATS.DAY),
  );
  const words = { approved: t("Availability approved"), denied: t("Availability denied") };
  const waiting = group ? t("New weekly availability") : t("Exception to the availability");
  return [
    {
      id: request.id,
      path: getRecordPath(
        group ? SCHEDULING_ROUTES.MANAGE_AVAILABILITY : SCHEDULING_ROUTES.MANAGE_AVAILABILITY_EXCEPTION,
        request.id,
      ),
      personId: request.person?.id,
      title: getFullName(request.person),
      subtitle: getSubtitle(request.status, { ...words, waiting }),
      status: request.status,
      timeFrames: [days.length === 1 ? t("From %{day}", { day: days[0]! }) : days.join(" – ")],
      submitTimestamp,
      persons: [request.person],
    },
  ];
};

/**
 * A `Map` keeps the place of the first row with an id and the content of the last. Two shifts of
 * one trade each bring a row with the trade's id, and one remains, where the first stood.
 */
export const getRequestRows = (events: readonly Event[]): readonly RequestRow[] => [
  ...new Map(events.flatMap(rowsOf).map((row) => [row.id, row])).values(),
];
