import { GraphQLError } from "graphql";
import { ScheduleAvailability } from "../../app/database/entities";
import { parseGlobalId, parseGlobalIds } from "../../app/graphql/execution/ids";
import { rootRows } from "../../app/graphql/execution/plainResolver";
import { allOf, anyOf, type Sql, sql } from "../../app/graphql/execution/sql";
import { enums } from "../../app/graphql/types/enums";
import { randomId } from "../connection/secrets";
import { readRecord } from "../data/records";
import { addRow } from "./changes";
import { pageOf, type PageArgs, rowsEverywhere } from "./connections";
import { type Answers, homeOf, type LocatedRow, nowIn, type ServerContext } from "./context";
import { rowsWhere } from "./rows";

interface ShiftsArgs extends PageArgs {
  readonly filter?: { readonly includeAllLocations?: boolean | null } | null;
}

interface AvailabilitiesArgs extends PageArgs {
  readonly filter?: {
    readonly personId?: string | null;
    readonly types?: readonly number[] | null;
    readonly startTimestamp?: number | null;
  } | null;
}

interface EventsArgs extends PageArgs {
  readonly filter?: {
    readonly dataType?: readonly ("SHIFT" | "AVAILABILITY")[] | null;
    readonly personIds?: readonly string[] | null;
    readonly excludePersonIds?: readonly string[] | null;
    readonly requestStatus?: readonly string[] | null;
    readonly startTimestamp?: number | null;
    readonly endTimestamp?: number | null;
  } | null;
}

interface AvailabilityInput {
  readonly personId?: string | null;
  readonly type: number;
  readonly allDay?: boolean | null;
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  readonly reason?: string | null;
  readonly isApproved?: boolean | null;
}

const findShifts = (args: ShiftsArgs, context: ServerContext): Promise<readonly LocatedRow[]> =>
  args.filter?.includeAllLocations
    ? rowsEverywhere("scheduleShifts", "ScheduleShift", args, context)
    : (rootRows("scheduleShifts", "ScheduleShift", args, context) as Promise<readonly LocatedRow[]>);

const { PREFERRED, TIMEOFF } = enums.AvailabilityTypeEnum;
const eventTypes = new Map<unknown, string>([
  [PREFERRED, "PREFERRED"],
  [TIMEOFF, "TIMEOFF"],
]);

const statusOf = ({ approved }: LocatedRow) =>
  approved === null ? "PENDING_APPROVAL" : approved ? "APPROVED" : "DENIED";

/** Shifts and availabilities in one list, by their start. */
async function findEvents({ filter }: EventsArgs, context: ServerContext) {
  const { dataType, personIds, excludePersonIds, requestStatus, startTimestamp, endTimestamp } = filter ?? {};
  const isMeant = (row: Sql) =>
    allOf(
      personIds && sql`${row}.personId IN ${anyOf(parseGlobalIds(personIds))}`,
      excludePersonIds && sql`${row}.personId NOT IN ${anyOf(parseGlobalIds(excludePersonIds))}`,
      startTimestamp != null && sql`${row}.endTime > ${startTimestamp}`,
      endTimestamp != null && sql`${row}.startTime < ${endTimestamp}`,
    );
  const isWanted = (type: "SHIFT" | "AVAILABILITY") => !dataType || dataType.includes(type);
  const isRequest = requestStatus && !requestStatus.includes("ANY");
  const shifts = isWanted("SHIFT") && !isRequest ? await rowsWhere(context, "ScheduleShift", isMeant) : [];
  const availabilities = isWanted("AVAILABILITY")
    ? await rowsWhere(context, "ScheduleAvailability", isMeant)
    : [];
  const eventOf = (row: LocatedRow, type: string, object: object) => ({
    id: row.id,
    type,
    active: 1,
    submitTimestamp: row.createTime,
    updateTimestamp: row.updateTime,
    startTime: row.startTime,
    ...object,
  });
  return [
    ...shifts.map((scheduleShift) => eventOf(scheduleShift, "SHIFT", { scheduleShift })),
    ...availabilities
      .filter((row) => !isRequest || requestStatus.includes(statusOf(row)))
      .map((scheduleAvailability) =>
        eventOf(scheduleAvailability, eventTypes.get(scheduleAvailability.type) ?? "AVAILABLE", {
          scheduleAvailability,
        }),
      ),
  ].toSorted((a, b) => Number(a.startTime) - Number(b.startTime));
}

export const scheduleAnswers: Answers = {
  Query: {
    scheduleShifts: (_, args: ShiftsArgs, context) => findShifts(args, context),
    allScheduleShifts: async (_, args: ShiftsArgs, context) => pageOf(await findShifts(args, context), args),
    allScheduleAvailabilities: async (_, args: AvailabilitiesArgs, context) => {
      const { personId, types, startTimestamp } = args.filter ?? {};
      const found = await rowsWhere(context, "ScheduleAvailability", (row) =>
        allOf(
          personId && sql`${row}.personId = ${parseGlobalId(personId)}`,
          types && sql`${row}.type IN ${anyOf(types)}`,
          startTimestamp != null && sql`${row}.endTime > ${startTimestamp}`,
        ),
      );
      return pageOf(
        found.toSorted((a, b) => Number(a.startTime) - Number(b.startTime)),
        args,
      );
    },
    allScheduleEvents: async (_, args: EventsArgs, context) => pageOf(await findEvents(args, context), args),
  },
  ScheduleShift: {
    location: async (shift, _, context) =>
      (
        await rowsWhere(
          context,
          "Location",
          (location) => sql`${location}.id = ${homeOf(shift, context)}`,
          shift,
        )
      )[0],
    stations: (shift, _, context) => {
      const place = readRecord<{ readonly stationId: string }>(
        context.database(shift),
        "ShiftStation",
        String(shift.id),
      );
      return rowsWhere(
        context,
        "Station",
        (station) => sql`${station}.id = ${place?.stationId ?? null}`,
        shift,
      );
    },
  },
  Mutation: {
    createScheduleAvailability: (_, { input }: { readonly input: AvailabilityInput }, context) => {
      const personId = input.personId ? parseGlobalId(input.personId) : context.personId;
      if (!personId) throw new GraphQLError("It is nobody's availability");
      if (input.endTimestamp <= input.startTimestamp) throw new GraphQLError("The end is before the start");
      const { companyId, locationId } = context;
      const time = nowIn(context);
      return {
        scheduleAvailability: addRow(context, ScheduleAvailability, {
          id: randomId(),
          companyId,
          locationId,
          personId,
          type: input.type,
          allDay: input.allDay ? 1 : 0,
          startTime: input.startTimestamp,
          endTime: input.endTimestamp,
          reason: input.reason ?? null,
          approved: input.isApproved ? 1 : null,
          approverId: input.isApproved ? context.personId : null,
          approveTime: input.isApproved ? time : null,
          createTime: time,
          updateTime: time,
        }),
      };
    },
  },
};
