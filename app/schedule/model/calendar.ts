import { getComparator } from "../../core/records/comparator";
import { groupBy } from "../../core/records/groupBy";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { parseQuery } from "../../router/queryString";
import { GroupBy, ShiftStatus } from "../enums";
import { getStartOfDayTimestamp } from "./dates";
import {
  getShouldDisableShiftForConflict,
  getTradeConflictShiftIds,
  type ShiftEdges,
  sortAndGetUniqueEvents,
} from "./overlaps";
import type { AllowedShiftStatus, Connection, FormattedShift, PersonId, ScheduleShift } from "./records";
import { explainUntradable, shiftIsNotInProgress } from "./shiftRequests";
import { formatRawShiftData } from "./shifts";

// The calendar: everybody's shifts of one day, grouped in three ways.

export const DEFAULT_GROUP_BY = GroupBy.TIME;

const CALENDAR_ALLOWED_SHIFT_STATUS: AllowedShiftStatus = {
  [ShiftStatus.Mine]: true,
  [ShiftStatus.TradeRequest]: false,
};

/** In the drawer only shifts without any request can be chosen. */
const CALENDAR_DRAWER_ALLOWED_SHIFT_STATUS: AllowedShiftStatus = {
  [ShiftStatus.Disabled]: true,
  [ShiftStatus.Mine]: false,
  [ShiftStatus.DisabledMine]: true,
  [ShiftStatus.TradeRequest]: true,
  [ShiftStatus.GhostTrade]: false,
};

/** The label of a shift without a station. */
const EMPTY_STATION = "";

const withStatus = (shift: FormattedShift, status: ShiftStatus): FormattedShift => ({
  ...shift,
  cardStatus: status,
  widgetStatus: status,
});

/** Marks an open shift as one to pick up only for people with its role. */
export const formatCalendarShifts = (
  connection: Connection<ScheduleShift>,
  personId: PersonId,
  viewerRoleIds: ReadonlySet<string>,
): readonly FormattedShift[] =>
  formatRawShiftData(connection, personId, CALENDAR_ALLOWED_SHIFT_STATUS).map((shift) => {
    const isPickup =
      shift.cardStatus === ShiftStatus.AvailablePickup || shift.cardStatus === ShiftStatus.PickupPending;
    return isPickup && !viewerRoleIds.has(shift.role?.id ?? "")
      ? withStatus(shift, ShiftStatus.Scheduled)
      : shift;
  });

/** The day that an address names, or else today. */
export const getDayTimestampFromUrl = ({ search }: { readonly search: string }): number =>
  Number(parseQuery(search).dayTimestamp) || getStartOfDayTimestamp();

/** One of a shift's stations. A shift at several stations has an entry for each. */
interface StationShift extends FormattedShift {
  readonly station: string;
}

interface CalendarStationGroup {
  readonly station: string;
  readonly data: readonly StationShift[];
}

interface CalendarRoleSection {
  readonly role: string | null | undefined;
  readonly data: readonly CalendarStationGroup[];
}

interface CalendarPersonSection {
  readonly title: string;
  readonly data: readonly FormattedShift[];
}

interface CalendarTimeSection {
  readonly data: readonly [{ readonly shifts: readonly FormattedShift[] }];
  readonly isCompletedToday?: true;
}

const byStart = getComparator(({ startTimestamp }: FormattedShift) => startTimestamp);

const groupByStation = (shifts: readonly StationShift[]): readonly CalendarStationGroup[] => {
  const groups = [...groupBy(shifts, ({ station }) => station)];
  const nameOf = (station: string) =>
    station === EMPTY_STATION && groups.length > 1 ? t("No station") : station;
  return groups
    .map(([station, data]) => ({ station: nameOf(station), data: data.toSorted(byStart) }))
    .toSorted(getComparator(({ station }) => station));
};

export const groupAndOrganizeShiftsByRoleAndStation = (
  shifts: readonly FormattedShift[],
): readonly CalendarRoleSection[] => {
  const atStations = shifts.flatMap((shift) =>
    (shift.stations.length > 0 ? shift.stations : [EMPTY_STATION]).map((station) => ({ ...shift, station })),
  );
  return [...groupBy(atStations, ({ role }) => role?.id ?? "").values()]
    .map((ofRole) => ({ role: ofRole[0]?.role?.name, data: groupByStation(ofRole) }))
    .toSorted(getComparator(({ role }) => role));
};

/** All shifts in the order in which the screen shows them. */
export const buildCalendarScheduleShiftsByRole = (
  sections: readonly CalendarRoleSection[],
): readonly StationShift[] => sections.flatMap(({ data }) => data.flatMap((group) => group.data));

export const groupAndOrganizeShiftsByPerson = (
  shifts: readonly FormattedShift[],
): readonly CalendarPersonSection[] => {
  const unassigned = shifts.filter(({ person }) => !person);
  const assigned = groupBy(
    shifts.filter(({ person }) => person),
    ({ person }) => getFullName(person),
  );
  return [
    ...[...assigned].map(([title, data]) => ({ title, data })).toSorted(getComparator(({ title }) => title)),
    ...(unassigned.length > 0 ? [{ title: t("Not assigned"), data: unassigned }] : []),
  ];
};

export const buildCalendarScheduleShiftsByPerson = (
  sections: readonly CalendarPersonSection[],
): readonly FormattedShift[] => sections.flatMap(({ data }) => data);

/** Separates today's shifts that have ended from the rest. */
export const buildTimeViewSections = (
  shifts: readonly FormattedShift[],
  isToday: boolean,
  now: number,
): readonly [CalendarTimeSection, CalendarTimeSection] => {
  const isCompleted = ({ endTimestamp }: FormattedShift) => isToday && endTimestamp < now;
  return [
    { data: [{ shifts: shifts.filter(isCompleted) }], isCompletedToday: true },
    { data: [{ shifts: shifts.filter((shift) => !isCompleted(shift)) }] },
  ];
};

interface DrawerSource {
  readonly calendarDaySchedule: Connection<ScheduleShift>;
  readonly overlappingShifts: Connection<ScheduleShift>;
  /** All events in the person's schedule. */
  readonly userSchedule: Connection<{ readonly scheduleShift?: ScheduleShift | null }>;
  /** The shift that the person offers. */
  readonly mySelectedShift: Offered;
  readonly personId: PersonId;
  readonly personRoleIds: ReadonlySet<string>;
}

type Offered = FormattedShift | null | undefined;

/** Whether the owner of a shift has the role for the offered one. */
const canWorkOffered = ({ person, role }: FormattedShift, offered: Offered): boolean =>
  !offered || role?.id === offered.role?.id || !!person?.roles?.some(({ id }) => id === offered.role?.id);

/** The coworkers' shifts that a person can ask for in a trade. Those that the person can't get are disabled. */
export const buildCalendarDrawerShifts = ({
  calendarDaySchedule,
  overlappingShifts,
  userSchedule,
  mySelectedShift,
  personId,
  personRoleIds,
}: DrawerSource): readonly FormattedShift[] => {
  const events: ShiftEdges = sortAndGetUniqueEvents({ calendarDaySchedule, overlappingShifts });
  const conflicts = getTradeConflictShiftIds(events, userSchedule?.edges, mySelectedShift);

  const isOfCoworker = ({ person, role }: FormattedShift) =>
    person && person.isActive !== false && person.id !== personId && personRoleIds.has(role?.id ?? "");

  return formatRawShiftData(calendarDaySchedule, personId, CALENDAR_DRAWER_ALLOWED_SHIFT_STATUS)
    .filter(isOfCoworker)
    .map((shift) =>
      shiftIsNotInProgress(shift) &&
      canWorkOffered(shift, mySelectedShift) &&
      !getShouldDisableShiftForConflict({ ...conflicts, shift })
        ? shift
        : withStatus(shift, ShiftStatus.Disabled),
    );
};

/** Why a coworker's shift is disabled in the drawer. */
export const explainDisabledShift = (shift: FormattedShift, mySelectedShift: Offered): string =>
  explainUntradable(
    shift,
    canWorkOffered(shift, mySelectedShift)
      ? null
      : t("%{name} doesn't have the role of your shift.", { name: getFullName(shift.person) }),
  );
