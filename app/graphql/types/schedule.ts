import {
  activeRows,
  children,
  column,
  common,
  expression,
  flag,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { raw, sql } from "../execution/sql";

export const scheduleTypes = {
  ScheduleShift: {
    table: "ScheduleShift",
    rows: activeRows("ScheduleShift"),
    fields: {
      ...common,
      isActive: expression(() => raw("1")),
      role: reference("groupId"),
      person: reference("personId"),
      startTimestamp: column("startTime"),
      endTimestamp: column("endTime"),
      // All published copies of a shift share its breaks.
      scheduleShiftActivities: children("scheduleShiftId", {
        parentKey: "parentId",
        order: { scheduledStartTime: "ASC" },
        where: (activity) => sql`${activity}.active = 1`,
      }),
      isCurrentPublishedVersion: flag("currentPublishedVersion"),
    },
  },
  ScheduleShiftActivity: {
    table: "ScheduleShiftActivity",
    fields: {
      ...common,
      scheduleShift: related((activity, shift) => sql`${shift}.parentId = ${activity}.scheduleShiftId`, {
        order: { currentPublishedVersion: "DESC", createTime: "DESC" },
      }),
      scheduledStartTimestamp: column("scheduledStartTime"),
      scheduledEndTimestamp: column("scheduledEndTime"),
    },
  },
  Station: { table: "Station", fields: {} },
  ScheduleAvailability: {
    table: "ScheduleAvailability",
    rows: activeRows("ScheduleAvailability"),
    fields: {
      ...common,
      person: reference("personId"),
      startTimestamp: column("startTime"),
      endTimestamp: column("endTime"),
      isApproved: column("approved"),
      approver: reference("approverId"),
      approvedTimestamp: column("approveTime"),
    },
  },
  ScheduleAvailabilityOccurrence: {
    table: "ScheduleAvailabilityOccurrence",
    rows: activeRows("ScheduleAvailabilityOccurrence"),
    rawId: true,
    fields: { isActive: column("active") },
  },
  ScheduleEvent: {
    table: "ScheduleEvent",
    rows: activeRows("ScheduleEvent"),
    rawId: true,
    fields: { isActive: column("active") },
  },
} satisfies Record<string, TypeMapping>;
