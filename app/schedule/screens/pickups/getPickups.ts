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

const ALLOWED: AllowedShiftStatus = {
  [ShiftStatus.AvailablePickup]: true,
  [ShiftStatus.Mine]: true,
  [ShiftStatus.PickupPending]: true,
};

interface Offered {
  readonly allScheduleEvents: Connection<ScheduleEvent>;
  /** Those that overlap a shift of the person. */
  readonly conflictingPickupIds: ReadonlySet<string>;
  readonly personId: string;
  readonly personRolesIdsForAllLocations: ReadonlySet<string>;
}

interface Pickups {
  /** By their start. */
  readonly allPickups: readonly FormattedShift[];
  /** Those of them that the person can take. */
  readonly matchingPickups: readonly FormattedShift[];
}

const getPickups = ({
  allScheduleEvents,
  conflictingPickupIds,
  personId,
  personRolesIdsForAllLocations,
}: Offered): Pickups => {
  const allPickups = formatRawAllScheduleEvents(allScheduleEvents, personId, ALLOWED).shifts;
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

/** Nothing until the server has also told when the person works: what is in the way can't be told without it. */
export const readPickups = (data: Answer | null, personId: string): Pickups | undefined => {
  const { person, allScheduleEvents, allScheduleShifts } = data ?? {};
  if (!allScheduleEvents || !allScheduleShifts) return undefined;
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
  if (!parentId) return;
  pushRight(
    buildSchedulingUrl({
      routePath: SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS,
      shiftId: parentId,
      params: { dayTimestamp: getDayTimestamp(startTimestamp), groupBy: GroupBy.ROLE },
    }),
  );
};
