/*
 * Turns the answer of the pickups query into two lists, and opens a shift from its card.
 * `readPickups` checks that both connections are there, works out which offers clash with the
 * person's own shifts, and hands all of it to `getPickups`. That formats the offers once and
 * filters the result, so the matching pickups are a part of the whole list in the same order.
 */
import { GroupBy, ShiftStatus } from "../../enums";
import { getDayTimestamp } from "../../model/dates";
import { formatRawAllScheduleEvents } from "../../model/events";
import { getOverlappingShiftIds } from "../../model/overlaps";
import type {
  AllowedShiftStatus,
  Connection,
  FormattedShift,
  ScheduleEvent,
  SchedulePerson,
  ScheduleShift,
} from "../../model/records";
import { hasMatchingRole, shiftIsNotInProgress } from "../../model/shiftRequests";
import { buildSchedulingUrl, SCHEDULING_ROUTES } from "../../paths";

/**
 * The person's own offered shifts are let through here, so they show up among all pickups. The
 * filter for matching ones drops them again by their status.
 */
const ALLOWED: AllowedShiftStatus = {
  [ShiftStatus.AvailablePickup]: true,
  [ShiftStatus.Mine]: true,
  [ShiftStatus.PickupPending]: true,
};

interface Offered {
  readonly allScheduleEvents: Connection<ScheduleEvent>;
  /** Shifts that overlap one of the person's own. */
  readonly conflictingPickupIds: ReadonlySet<string>;
  readonly personId: string;
  readonly personRolesIdsForAllLocations: ReadonlySet<string>;
}

interface Pickups {
  /** Sorted by their start. */
  readonly allPickups: readonly FormattedShift[];
  /** The pickups that the person can take. */
  readonly matchingPickups: readonly FormattedShift[];
}

const getPickups = ({
  allScheduleEvents,
  conflictingPickupIds,
  personId,
  personRolesIdsForAllLocations,
}: Offered): Pickups => {
  const allPickups = formatRawAllScheduleEvents(allScheduleEvents, personId, ALLOWED).shifts;
  // All four conditions must hold: a status that is open or already asked for, a fitting role, no
  // clash and a start still to come. With an own shift from 12 to 16, an offer from 15 to 22 fails
  // the third.
  const matchingPickups = allPickups.filter(
    (shift) =>
      (shift.cardStatus === ShiftStatus.AvailablePickup || shift.cardStatus === ShiftStatus.PickupPending) &&
      hasMatchingRole(personRolesIdsForAllLocations, shift.role?.id) &&
      !conflictingPickupIds.has(shift.id) &&
      shiftIsNotInProgress(shift),
  );
  return { allPickups, matchingPickups };
};

interface Answer {
  readonly person?: Pick<SchedulePerson, "roles"> | null;
  readonly allScheduleEvents?: Connection<ScheduleEvent>;
  readonly allScheduleShifts?: Connection<Pick<ScheduleShift, "id" | "startTimestamp" | "endTimestamp">>;
}

/** Undefined without the person's own shifts: nobody could tell which pickups overlap them. */
export const readPickups = (data: Answer | null, personId: string): Pickups | undefined => {
  const { person, allScheduleEvents, allScheduleShifts } = data ?? {};
  // An empty connection passes, because having no own shifts is a valid answer that clashes with
  // nothing. A missing one must not be taken for it, or overlapping offers would seem free.
  if (!allScheduleEvents || !allScheduleShifts) return undefined;
  // Without a person or roles the set of role ids is empty, and the whole list is still returned.
  return getPickups({
    allScheduleEvents,
    conflictingPickupIds: getOverlappingShiftIds(allScheduleEvents.edges, allScheduleShifts.edges),
    personId,
    personRolesIdsForAllLocations: new Set(person?.roles?.map(({ id }) => id)),
  });
};

interface PickupCard {
  readonly pushRight: (path: string) => void;
  readonly shift: FormattedShift;
}

/** Opens the shift as the calendar of its day does. */
export const onPickupCardPress = ({ pushRight, shift: { parentId, startTimestamp } }: PickupCard): void => {
  // The path is built from the parent id, so a shift without one leaves the press without effect.
  if (!parentId) return;
  pushRight(
    buildSchedulingUrl({
      routePath: SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS,
      shiftId: parentId,
      params: { dayTimestamp: getDayTimestamp(startTimestamp), groupBy: GroupBy.ROLE },
    }),
  );
};
