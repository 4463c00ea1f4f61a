import {
  children,
  column,
  common,
  expression,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { raw, sql } from "../execution/sql";

const ofFlagKind = (name: string) =>
  expression((flag) => sql`(SELECT ${raw(name)} FROM ClockPunchFlag WHERE id = ${flag}.clockPunchFlagId)`);

export const timeClockTypes = {
  ClockPunch: {
    table: "ClockPunch",
    fields: {
      ...common,
      clockInTimestamp: column("clockIn"),
      clockOutTimestamp: column("clockOut"),
      person: reference("personId"),
      parent: reference("parentId"),
      inPhoto: reference("inPhotoId"),
      outPhoto: reference("outPhotoId"),
      // Flags and breaks belong to all versions of the punch.
      flags: children("clockPunchParentId", { parentKey: "parentId", order: { createTime: "ASC" } }),
      // Only active breaks: a correction adds a new row and switches the old one off. One whose start can't be read could
      // never be ended, and nobody clocks out during a break.
      shiftActivities: children("clockPunchId", {
        parentKey: "parentId",
        order: { startTime: "ASC" },
        where: (activity) => sql`${activity}.active = 1 AND typeof(${activity}.startTime) <> 'text'`,
      }),
    },
  },
  ClockPunchHasFlag: {
    table: "ClockPunchHasFlag",
    fields: {
      ...common,
      clockPunch: related((flag, punch) => sql`${punch}.parentId = ${flag}.clockPunchParentId`, {
        order: { active: "DESC", createTime: "DESC" },
      }),
      flagTypeName: ofFlagKind("name"),
      flagTypeCode: ofFlagKind("type"),
      resolvedByPerson: reference("resolvedByPersonId"),
    },
  },
  ShiftActivity: {
    table: "ShiftActivity",
    fields: {
      ...common,
      startTimestamp: column("startTime"),
      endTimestamp: column("endTime"),
      inPhoto: reference("inPhotoId"),
      outPhoto: reference("outPhotoId"),
    },
  },
  GeoLocation: { table: "GeoLocation", fields: common },
} satisfies Record<string, TypeMapping>;
