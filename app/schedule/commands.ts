/*
 * Opens the schedule page that an app command asks for. The handler logs the command, finds its
 * path and navigates there once. A table maps each action to a page and, where needed, to the data
 * key and type of a record, and whatever it can't resolve leads to the root path.
 */
import type { AppCommand, CommandHandler } from "../core/application/AppCommandRouter";
import { toGlobalId } from "../core/globalId";
import { logGeneral } from "../core/logging";
import { EXTERNAL_ROOT_PATH, getRecordPath, SCHEDULING_ROUTES } from "./paths";

const ScheduleActions = {
  AVAILABILITY: "availability",
  COWORKER_SHIFT_DETAILS: "coworkerShiftDetails",
  MY_SHIFT_DETAILS: "myShiftDetails",
  MANAGE_AVAILABILITY: "manageAvailability",
  MANAGE_PICKUP: "managePickup",
  MANAGE_SWAP: "manageSwap",
  MANAGE_TIME_OFF: "manageTimeOff",
  MY_SCHEDULE: "mySchedule",
  TRADE_DETAILS: "tradeDetails",
} as const;

interface Target {
  readonly path: string;
  /** The key in the command's data that holds the record's id, and the record's type. */
  readonly record?: readonly [key: string, type: string];
}

const SHIFT = ["shiftParentId", "ScheduleShift"] as const;
const TRADE = ["tradeId", "ScheduleShiftTrade"] as const;

/**
 * Keyed by the action's text as it arrives in the command. An action without an entry here opens
 * the root path.
 */
const TARGETS: Readonly<Record<string, Target>> = {
  [ScheduleActions.AVAILABILITY]: { path: SCHEDULING_ROUTES.AVAILABILITY_OVERVIEW },
  [ScheduleActions.COWORKER_SHIFT_DETAILS]: {
    path: SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS,
    record: SHIFT,
  },
  [ScheduleActions.MY_SHIFT_DETAILS]: { path: SCHEDULING_ROUTES.DASHBOARD_SHIFT_DETAILS, record: SHIFT },
  [ScheduleActions.MANAGE_AVAILABILITY]: {
    path: SCHEDULING_ROUTES.MANAGE_AVAILABILITY,
    record: ["availabilityGroupId", "ScheduleAvailabilityGroup"],
  },
  [ScheduleActions.MANAGE_PICKUP]: { path: SCHEDULING_ROUTES.MANAGE_PICKUP, record: SHIFT },
  [ScheduleActions.MANAGE_SWAP]: { path: SCHEDULING_ROUTES.MANAGE_SWAP, record: TRADE },
  [ScheduleActions.MANAGE_TIME_OFF]: {
    path: SCHEDULING_ROUTES.MANAGE_TIMEOFF,
    record: ["availabilityId", "ScheduleAvailability"],
  },
  [ScheduleActions.MY_SCHEDULE]: { path: SCHEDULING_ROUTES.SCHEDULE },
  [ScheduleActions.TRADE_DETAILS]: { path: SCHEDULING_ROUTES.TRADE_DETAILS, record: TRADE },
};

/** A command that doesn't say which record it means opens the start of the schedule. */
const getPath = ({ action = "", data = {} }: AppCommand): string => {
  // Looks at own keys only. A plain lookup of "constructor" would find an inherited function,
  // which has no path or record, and the result would be a path that ends in "undefined".
  const target = Object.hasOwn(TARGETS, action) ? TARGETS[action] : undefined;
  if (!target) return EXTERNAL_ROOT_PATH;
  if (!target.record) return EXTERNAL_ROOT_PATH + target.path;
  const [key, type] = target.record;
  const id = data[key];
  // A missing key, a value that isn't a string and an empty string all count as no record. With
  // manageSwap and the tradeId "7", the code goes on and turns "7" into the global id of a
  // ScheduleShiftTrade.
  if (typeof id !== "string" || id === "") return EXTERNAL_ROOT_PATH;
  return EXTERNAL_ROOT_PATH + getRecordPath(target.path, toGlobalId(type, id));
};

/** Opens what a link or a notification is about. */
export const onCommand: CommandHandler = async (command, { navigateTo }) => {
  // Logged first, so that the command is on record even if finding its path or navigating throws.
  logGeneral("SCHEDULE_HANDLE_APP_COMMAND", { json: JSON.stringify(command) });
  navigateTo(getPath(command));
};
