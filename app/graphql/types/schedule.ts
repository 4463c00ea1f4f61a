import { toGlobalId } from "../../core/globalId";
import {
  activeRows,
  children,
  column,
  common,
  expression,
  flag,
  onServer,
  reference,
  related,
  type TypeMapping,
} from "../execution/mapping";
import { oneOf, raw, type Sql, sql } from "../execution/sql";
import { idOfPresent } from "../fields/permissions";

/** People read their own requests with the reasons in them, and whoever makes the schedule reads everybody's. */
const isRequestVisibleTo = (request: Sql, personId: string | null): Sql =>
  oneOf(
    sql`${request}.personId = ${idOfPresent(personId)}`,
    sql`EXISTS (SELECT 1 FROM Person WHERE id = ${idOfPresent(personId)} AND (adminAccess = 1 OR personHasContentGroupId IS NOT NULL))`,
    sql`EXISTS (SELECT 1 FROM Person_Has_Group member JOIN "Group" role ON role.id = member.groupId
      WHERE member.personId = ${idOfPresent(personId)} AND member.active = 1 AND role.active = 1
        AND (role.schedulingAccess = 1 OR role.adminAccess = 1))`,
  );

export const scheduleTypes = {
  ScheduleShift: {
    table: "ScheduleShift",
    rows: activeRows("ScheduleShift"),
    fields: {
      ...common,
      isActive: expression(() => raw("1")),
      parentId: column("parentId", (id) => (id === null ? null : toGlobalId("ScheduleShift", String(id)))),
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
      isReleased: onServer,
      isVolume: onServer,
      publishedTimestamp: onServer,
      currentHours: onServer,
      projectedHours: onServer,
      lastTradeRequestStatus: onServer,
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
    isVisibleTo: isRequestVisibleTo,
    fields: {
      ...common,
      person: reference("personId"),
      startTimestamp: column("startTime"),
      endTimestamp: column("endTime"),
      isApproved: column("approved"),
      status: expression(
        (row) =>
          sql`CASE ${row}.approved WHEN 1 THEN 'APPROVED' WHEN 0 THEN 'DENIED' ELSE 'PENDING_APPROVAL' END`,
      ),
      approver: reference("approverId"),
      approvedTimestamp: column("approveTime"),
      submitTimestamp: column("createTime"),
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
    fields: {
      isActive: column("active"),
      type: onServer,
      submitTimestamp: onServer,
      updateTimestamp: onServer,
    },
  },
} satisfies Record<string, TypeMapping>;
