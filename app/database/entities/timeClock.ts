/*
 * Declares punches, their flags, the breaks within them and the levels of overtime. Flags hang on
 * a punch's `parentId`, so they stay with it when a new version is made. A break has columns for
 * the planned break and shift it answers to. Overtime levels only come down; the rest syncs both
 * ways.
 */
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import { entity, int, text } from "./declare";

/**
 * `parentId` has no default, so the writer of a new punch must know its `id` before inserting and
 * store it in both columns. `updateTime` has no default either, unlike `createTime`.
 */
export const ClockPunch = entity("ClockPunch", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    manualInNote: text(),
    personId: text({ index: true }),
    manualIn: int(),
    overMaxShift: int(),
    noShiftFlag: int(),
    clockIn: int(),
    /** Shared by all versions of a punch; a new punch is its own parent. */
    parentId: text({ index: true }),
    clockOut: int(),
    dirtyTime: int(),
    locationId: text(),
    manualOut: int(),
    createTime: int({ default: nowInSeconds }),
    updateTime: int(),
    earlyOutFlag: int(),
    lateInFlag: int(),
    outGeoLocationId: text(),
    syncedTime: int(),
    resolved: int(),
    active: int({ default: 1 }),
    earlyInFlag: int(),
    shiftId: text(),
    manualOutNote: text(),
    inGeoLocationId: text(),
    type: int(),
    inPhotoId: text(),
    lateOutFlag: int(),
    outPhotoId: text(),
  },
});

/** The kinds of flag that a punch can raise. */
export const ClockPunchFlag = entity("ClockPunchFlag", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    name: text(),
    type: int(),
    syncedTime: int(),
  },
});

/**
 * The key is the row's own `id`, so it does not prevent the same flag twice on one punch.
 */
export const ClockPunchHasFlag = entity("ClockPunchHasFlag", {
  sync: "both",
  columns: {
    id: text({ key: true }),
    clockPunchParentId: text({ index: true }),
    clockPunchFlagId: text(),
    note: text(),
    resolved: int(),
    resolvedByPersonId: text(),
    active: int({ default: 1 }),
    createTime: int(),
    updateTime: int(),
    syncedTime: int(),
  },
});

/** What happened within a punch: a break. */
export const ShiftActivity = entity("ShiftActivity", {
  sync: "both",
  columns: {
    id: text({ key: true, default: newId }),
    clockPunchId: text({ index: true }),
    scheduleShiftActivityId: text(),
    scheduleShiftId: text(),
    editPersonId: text(),
    parentId: text(),
    type: int(),
    startTime: int(),
    endTime: int(),
    active: int({ default: 1 }),
    createTime: int({ default: nowInSeconds }),
    updateTime: int({ default: nowInSeconds }),
    syncedTime: int(),
    inPhotoId: text(),
    outPhotoId: text(),
    manualStartNote: text(),
    manualEndNote: text(),
  },
});

/**
 * `color` is a number here, while `Group.color` is text, so the two can't be handled alike.
 */
export const OvertimeLevel = entity("OvertimeLevel", {
  sync: "down",
  columns: {
    id: text({ key: true }),
    name: text(),
    updateTime: int(),
    dirtyTime: int(),
    color: int(),
    hourThreshold: int(),
    active: int(),
    createTime: int(),
    syncedTime: int(),
    payrateMultiplier: int(),
  },
});
