/*
 * Declares shifts with their planned breaks, availability, events and stations. A break's
 * `scheduleShiftId` holds the shift's `parentId` and not its `id`, so a join on `id` would miss
 * breaks, while one on `parentId` meets every version of the shift. All tables only sync down, yet
 * `ScheduleAvailability` has defaults for its id and times.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/**
 * Each version is a row with an `id` of its own. A shift with three versions has three rows with
 * the same `parentId`, so a search by person can find one shift several times, or find it through
 * a version that has since been given to somebody else.
 */
export const ScheduleShift = entity("ScheduleShift", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    /** Shared by all versions of a shift. */
    parentId: text({ index: true }),
    personId: text({ index: true }),
    groupId: text(),
    startTime: int(),
    endTime: int(),
    currentPublishedVersion: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** A planned break of a shift. */
export const ScheduleShiftActivity = entity("ScheduleShiftActivity", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    /** The shift's `parentId`. */
    scheduleShiftId: text({ index: true }),
    type: int(),
    paid: int(),
    minutes: int(),
    scheduledStartTime: int(),
    scheduledEndTime: int(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** When a person can or can't work, and requests for time off. */
export const ScheduleAvailability = entity("ScheduleAvailability", {
  sync: "down",
  columns: {
    id: text({ key: true, default: newId }),
    companyId: text(),
    locationId: text(),
    repetitionId: text(),
    personId: text(),
    approverId: text(),
    approveTime: int(),
    approved: int(),
    type: int(),
    allDay: int(),
    startTime: int(),
    endTime: int(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    reason: text(),
    approverReason: text(),
    syncedTime: int(),
  },
});

/**
 * Has neither a time nor a link to its `ScheduleAvailability`, so the dates can't be read from
 * here.
 */
export const ScheduleAvailabilityOccurrence = entity("ScheduleAvailabilityOccurrence", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

/**
 * Has no name or time, only whether it is active.
 */
export const ScheduleEvent = entity("ScheduleEvent", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    active: int({ default: 1 }),
    syncedTime: int(),
  },
});

/** Where people work in a shift. Its flag is called `isActive`, unlike all others. */
export const Station = entity("Station", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    name: text(),
    isActive: int({ default: 1 }),
    syncedTime: int(),
  },
});
