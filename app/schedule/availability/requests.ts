import { nowInSeconds } from "../../core/time";
import type { WeekdayNumber } from "../../core/time/calendar";
import { type Connection, getConnectionNodes } from "../../graphql/client/connections";
import { ScheduleEventRequestStatusType } from "../enums";
import { getDayTimestamp, getNextDayTimestamp } from "../model/dates";
import { SCHEDULING_ROUTES } from "../paths";
import type {
  AvailabilityExceptionItem,
  AvailabilityGroupItem,
  ScheduleAvailabilityException,
  ScheduleAvailabilityGroup,
  WeekAvailability,
} from "./records";
import { getSeenException, getSeenWeek } from "./seenTimes";
import { buildWeekAvailabilityFromRepetitions, setUpWeekAvailabilityMap } from "./week";

const { APPROVED, PENDING_APPROVAL } = ScheduleEventRequestStatusType;

/** The locations of all its hours, each once. */
const getLocations = ({ scheduleAvailabilities }: ScheduleAvailabilityGroup) => [
  ...new Map(
    (scheduleAvailabilities ?? [])
      .flatMap(({ locations }) => locations ?? [])
      .map((location) => [location.id, location]),
  ).values(),
];

const formatRequest = (
  request: ScheduleAvailabilityGroup,
  weekAvailability: WeekAvailability,
  seenTimes = getSeenWeek(request),
): AvailabilityGroupItem => ({
  id: request.id,
  status: Object.values(ScheduleEventRequestStatusType).find((known) => known === request.status) ?? null,
  startTimestamp: request.startTimestamp ?? 0,
  endTimestamp: request.endTimestamp ?? null,
  approver: request.approver ?? null,
  approverReason: request.approverReason ?? null,
  approvedTimestamp: request.approvedTimestamp ?? null,
  seenTimes,
  locations: getLocations(request),
  weekAvailability,
});

export const formatAvailabilityGroup = (
  group: ScheduleAvailabilityGroup,
  weekStartsOn: WeekdayNumber,
): AvailabilityGroupItem =>
  formatRequest(
    group,
    buildWeekAvailabilityFromRepetitions({
      initialWeekAvailabilityMap: setUpWeekAvailabilityMap(weekStartsOn),
      scheduleAvailabilities: group.scheduleAvailabilities,
    }),
  );

/** The exception's week has only the days that it changes. */
export const formatAvailabilityException = (
  exception: ScheduleAvailabilityException,
): AvailabilityExceptionItem => ({
  ...formatRequest(exception, buildWeekAvailabilityFromRepetitions(exception), getSeenException(exception)),
  exceptionWeekFrequency: exception.intervalAmount ?? 1,
});

export const buildAvailabilityGroups = (
  groups: Connection<ScheduleAvailabilityGroup> | null | undefined,
  weekStartsOn: WeekdayNumber,
): readonly AvailabilityGroupItem[] =>
  getConnectionNodes(groups).map((group) => formatAvailabilityGroup(group, weekStartsOn));

export const buildAvailabilityExceptions = (
  exceptions: Connection<ScheduleAvailabilityException> | null | undefined,
): readonly AvailabilityExceptionItem[] => getConnectionNodes(exceptions).map(formatAvailabilityException);

/** The days on which a week begins that was approved or waits for it. No other one can begin then. */
export const getPendingOrApprovedAvailabilityStartTimestamps = (
  groups: readonly AvailabilityGroupItem[],
  excludedStartTimestamp?: number,
): readonly number[] =>
  groups
    .filter(({ status }) => status === PENDING_APPROVAL || status === APPROVED)
    .map(({ startTimestamp }) => startTimestamp)
    .filter((start) => start !== excludedStartTimestamp);

/** Whether it was approved and has started. A newer one may have replaced it. */
export const checkIfAvailabilityIsCurrent = (
  startTimestamp: number,
  status: AvailabilityGroupItem["status"],
): boolean => status === APPROVED && startTimestamp <= nowInSeconds();

/** The availability in effect: of those without an end the latest, else the first. */
export const getCurrentAvailabilityGroup = (
  groups: readonly AvailabilityGroupItem[],
): AvailabilityGroupItem | undefined => {
  const inForce = groups.filter(
    ({ startTimestamp, endTimestamp, status }) =>
      checkIfAvailabilityIsCurrent(startTimestamp, status) &&
      (endTimestamp === null || endTimestamp >= nowInSeconds()),
  );
  const [latest] = inForce
    .filter(({ endTimestamp }) => endTimestamp === null)
    .toSorted((one, other) => other.startTimestamp - one.startTimestamp);
  return latest ?? inForce[0];
};

/** An exception lasts to the end of its last day, or to the moment at which another one has taken its place. */
export const checkIfExceptionIsOver = ({ endTimestamp }: AvailabilityExceptionItem): boolean => {
  if (endTimestamp === null) return false;
  const isLastDay = getDayTimestamp(endTimestamp) === endTimestamp;
  return (isLastDay ? getNextDayTimestamp(endTimestamp) : endTimestamp) <= nowInSeconds();
};

/** The overview of the person for whom a manager acts, or one's own. */
export const determineOverviewUrl = (proxyModeForPersonId: string | null | undefined): string =>
  proxyModeForPersonId
    ? SCHEDULING_ROUTES.AVAILABILITY_PROXY_OVERVIEW
    : SCHEDULING_ROUTES.AVAILABILITY_OVERVIEW;
