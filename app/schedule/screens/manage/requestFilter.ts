/*
 * Turns what a manager has chosen on the requests screen, a tab, a chip and people, into the
 * variables of the events query. The tab decides most: the status, the kind of data, how far back
 * to look and the order. The chip narrows the types of request, and the people narrow whose
 * requests come.
 */
import { now } from "../../../core/time";
import {
  OrderByScheduleEvents,
  ScheduleEventDataType,
  ScheduleEventRequestStatusType,
  ScheduleEventRequestType,
} from "../../enums";
import { getStartOfDayTimestamp } from "../../model/dates";

export const FilterChipState = {
  DEFAULT: "",
  TRADES: "Trades",
  PICKUPS: "Pickups",
  TIME_OFF: "Time Off",
  AVAILABILITY: "Availability",
} as const;
export type FilterChipState = (typeof FilterChipState)[keyof typeof FilterChipState];

/** The position of each tab. */
export const ManagerSegmentedButtons = { PENDING: 0, DENIED: 1, APPROVED: 2 } as const;
export type ManagerSegmentedButton = (typeof ManagerSegmentedButtons)[keyof typeof ManagerSegmentedButtons];

const { PENDING_APPROVAL, DENIED, APPROVED } = ScheduleEventRequestStatusType;
/**
 * Looked up by the position of the tab, so the order must stay that of `ManagerSegmentedButtons`:
 * 1 gives DENIED.
 */
const REQUEST_TYPE_FROM_BUTTON_INDEX = [[PENDING_APPROVAL], [DENIED], [APPROVED]] as const;

export const QUERY_PAGE_SIZE = 50;

/**
 * `DEFAULT` has no entry on purpose of the lookup below, which then takes every type.
 */
const REQUEST_TYPES: Readonly<Partial<Record<FilterChipState, ScheduleEventRequestType>>> = {
  [FilterChipState.TRADES]: ScheduleEventRequestType.SWAP,
  [FilterChipState.PICKUPS]: ScheduleEventRequestType.PICKUP,
  [FilterChipState.TIME_OFF]: ScheduleEventRequestType.TIMEOFF,
  [FilterChipState.AVAILABILITY]: ScheduleEventRequestType.AVAILABILITY,
};

/**
 * "Pickups" gives PICKUP alone, and no chip gives SWAP, PICKUP, TIMEOFF and AVAILABILITY.
 */
const getRequestTypes = (chip: FilterChipState): readonly ScheduleEventRequestType[] => {
  const type = REQUEST_TYPES[chip];
  return type ? [type] : Object.values(ScheduleEventRequestType);
};

interface Choice {
  readonly activeButtonIndex: ManagerSegmentedButton;
  readonly selectedFilterChip: FilterChipState;
  /** Without any id, everybody's requests are shown. */
  readonly selectedPeopleIds: readonly string[];
  /**
   * While it is undefined, nobody is excluded from the waiting requests.
   */
  readonly ownPersonId: string | undefined;
}

/**
 * Waiting requests are those from today on, the oldest first, without the manager's own. Decided ones go back a year,
 * the newest first.
 */
export const getVariables = ({
  activeButtonIndex,
  selectedFilterChip,
  selectedPeopleIds,
  ownPersonId,
}: Choice) => {
  const isPending = activeButtonIndex === ManagerSegmentedButtons.PENDING;
  const { SHIFT, SHIFT_TRADE, AVAILABILITY, AVAILABILITY_EXCEPTION, AVAILABILITY_GROUP } =
    ScheduleEventDataType;
  // For the denied tab with "Pickups" and Ana chosen, this asks for SHIFT_TRADE and the
  // availability types, PICKUP, DENIED and Ana's id, newest first. `excludePersonIds` is then left
  // out altogether, since spreading `false` adds no key.
  return {
    filter: {
      // While requests for a shift wait, the server gives them with the shift.
      dataType: [isPending ? SHIFT : SHIFT_TRADE, AVAILABILITY, AVAILABILITY_EXCEPTION, AVAILABILITY_GROUP],
      requestType: getRequestTypes(selectedFilterChip),
      requestStatus: REQUEST_TYPE_FROM_BUTTON_INDEX[activeButtonIndex],
      personIds: selectedPeopleIds,
      ...(isPending && ownPersonId && { excludePersonIds: [ownPersonId] }),
      startTimestamp: isPending ? getStartOfDayTimestamp() : now().startOf("day").subtract(1, "year").unix(),
    },
    sortOrder: {
      orderBy: OrderByScheduleEvents.SUBMIT_TIME,
      orderDirection: isPending ? "ASC" : "DESC",
    },
  };
};
