import { groupBy } from "../../core/records/groupBy";
import { getConnectionNodes } from "../../graphql/client/connections";
import type { Connection, Edges, FormattedShift, ScheduleShift } from "./records";

type TimeRange = Pick<ScheduleShift, "startTimestamp" | "endTimestamp">;
/** What this module needs of a shift, from the server or from a card. */
type Worked = TimeRange & Pick<ScheduleShift, "id" | "person" | "swapRequest">;

/** Shifts, or events that each hold one. */
export type ShiftEdges = Edges<Worked | { readonly scheduleShift?: Worked | null }>;

const byStart = (one: TimeRange, other: TimeRange): number =>
  (one.startTimestamp ?? 0) - (other.startTimestamp ?? 0);

const listShifts = (edges: ShiftEdges): readonly Worked[] =>
  getConnectionNodes({ edges }).flatMap((node) => {
    const shift = ("scheduleShift" in node && node.scheduleShift) || node;
    return "id" in shift && shift.id ? shift : [];
  });

/** Shifts that only touch don't overlap: one can follow the other. */
export const checkIfTwoShiftsOverlap = (
  one: TimeRange | null | undefined,
  other: TimeRange | null | undefined,
): boolean => {
  if (one?.startTimestamp == null || one.endTimestamp == null) return false;
  if (other?.startTimestamp == null || other.endTimestamp == null) return false;
  return one.startTimestamp < other.endTimestamp && other.startTimestamp < one.endTimestamp;
};

const findOverlaps = (shifts: readonly Worked[], others: readonly Worked[]): ReadonlySet<string> => {
  const byEnd = shifts.toSorted((one, other) => (one.endTimestamp ?? 0) - (other.endTimestamp ?? 0));
  const begun = others.toSorted(byStart);
  const found = new Set<string>();
  let next = 0;
  // Of the others that begin before this shift ends, the one that ends last tells whether any overlaps it.
  let last: Worked | undefined;
  for (const shift of byEnd) {
    for (; next < begun.length; next += 1) {
      const other = begun[next]!;
      if ((other.startTimestamp ?? 0) >= (shift.endTimestamp ?? 0)) break;
      if ((other.endTimestamp ?? 0) > (last?.endTimestamp ?? 0)) last = other;
    }
    if (checkIfTwoShiftsOverlap(shift, last)) found.add(shift.id);
  }
  return found;
};

/** The ids of shifts in the first list that overlap any of the second. */
export const getOverlappingShiftIds = (listA: ShiftEdges = [], listB: ShiftEdges = []): ReadonlySet<string> =>
  findOverlaps(listShifts(listA), listShifts(listB));

interface TradeConflicts {
  /** Shifts that can't be traded for the chosen one. */
  readonly conflictingIds: ReadonlySet<string>;
  /** Shifts that can, although they overlap the chosen one: each person takes over the other's hours. */
  readonly exceptionIds: ReadonlySet<string>;
  /** People who work during the chosen shift. They could only trade away the shift that is in its way. */
  readonly personIdsWithAllDisabled: ReadonlySet<string>;
}

const NO_CONFLICTS: TradeConflicts = {
  conflictingIds: new Set(),
  exceptionIds: new Set(),
  personIdsWithAllDisabled: new Set(),
};

/**
 * Finds coworkers' shifts that can't be traded for one's own, since one of the two would work twice at the same time.
 */
export const getTradeConflictShiftIds = (
  events: ShiftEdges,
  userSchedule: ShiftEdges,
  selectedShift: (Pick<ScheduleShift, "id"> & TimeRange) | null | undefined,
): TradeConflicts => {
  if (!selectedShift) return NO_CONFLICTS;
  const shifts = listShifts(events);
  const ownShifts = listShifts(userSchedule);
  const inTheWay = shifts.filter(
    (shift) => shift.person?.id && checkIfTwoShiftsOverlap(shift, selectedShift),
  );
  const inTrade = shifts.filter(({ swapRequest }) => swapRequest);
  const stayingShifts = ownShifts.filter(({ id }) => id !== selectedShift.id);
  const impossibleIds = new Set([...inTrade.map(({ id }) => id), ...findOverlaps(shifts, stayingShifts)]);

  const exceptionIds = new Set(
    [...groupBy(inTheWay, ({ person }) => person!.id).values()]
      .flatMap(([shift, ...more]) => (shift && more.length === 0 ? shift.id : []))
      .filter((id) => !impossibleIds.has(id)),
  );
  const conflictingIds = [
    ...inTheWay.map(({ id }) => id),
    ...impossibleIds,
    ...findOverlaps(shifts, ownShifts),
  ].filter((id) => !exceptionIds.has(id));
  return {
    conflictingIds: new Set(conflictingIds),
    exceptionIds,
    personIdsWithAllDisabled: new Set(inTheWay.map(({ person }) => person!.id)),
  };
};

/** Whether a coworker's shift can't be traded for the chosen one. */
export const getShouldDisableShiftForConflict = ({
  conflictingIds,
  exceptionIds,
  personIdsWithAllDisabled,
  shift,
}: TradeConflicts & { readonly shift: Pick<FormattedShift, "id" | "person"> }): boolean =>
  conflictingIds.has(shift.id) ||
  (personIdsWithAllDisabled.has(shift.person?.id ?? "") && !exceptionIds.has(shift.id));

interface DrawerShifts {
  readonly calendarDaySchedule: Connection<ScheduleShift>;
  readonly overlappingShifts: Connection<ScheduleShift>;
}

/** Each shift once, sorted by its start. */
export const sortAndGetUniqueEvents = ({ calendarDaySchedule, overlappingShifts }: DrawerShifts) => {
  const shifts = [calendarDaySchedule, overlappingShifts].flatMap(getConnectionNodes);
  const unique = new Map(shifts.filter(({ id }) => id).map((shift) => [shift.id, shift]));
  return [...unique.values()].toSorted(byStart).map((scheduleShift) => ({ node: { scheduleShift } }));
};
