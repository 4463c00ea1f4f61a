/*
 * Answers the queries for shifts and schedule days, and the fields of a shift that its row doesn't
 * hold. Both shift lists go through `findShifts`, which settles whether unpublished shifts may be
 * included and whether one location or all are searched. A list can therefore mix locations, so
 * fields that need more than the row are wrapped in `there`, which swaps the viewer's context for
 * that of the shift's location before details, hours or trades are read.
 */
import { rootRows } from "../../../app/graphql/execution/plainResolver";
import { anyOf, sql } from "../../../app/graphql/execution/sql";
import type { Arguments } from "../../../app/graphql/schema/inputs";
import { readRecord, readRecords } from "../../data/records";
import type { ScheduleDay, ShiftDetails } from "../../data/scheduling";
import { pageOf, rowsEverywhere } from "../connections";
import { type Answers, type FieldAnswer, homeOf, type LocatedRow, type ServerContext } from "../context";
import { rowsWhere } from "../rows";
import { makesSchedule } from "./decisions";
import { findShift, isReleased } from "./findShifts";
import { hoursAround } from "./hours";
import { at } from "./places";
import { isWaiting, showTrade, tradesOf } from "./trades";

/** Unpublished shifts are only for whoever makes the schedule, and come only when asked for. */
const findShifts = (
  { filter, ...rest }: Arguments["Query"]["scheduleShifts"],
  context: ServerContext,
): Promise<readonly LocatedRow[]> => {
  // A viewer who doesn't make the schedule gets no error for asking; the flag just becomes false.
  // It is spread last below, so that it replaces the value that came with the filter.
  const includeUnpublished = filter?.includeUnpublished === true && makesSchedule(context);
  const args = { ...rest, filter: { ...filter, includeUnpublished } };
  return filter?.includeAllLocations
    ? rowsEverywhere("scheduleShifts", "ScheduleShift", args, context)
    : (rootRows("scheduleShifts", "ScheduleShift", args, context) as Promise<readonly LocatedRow[]>);
};

/** Answers a field with the context of the shift's own location. */
const there =
  (answer: (context: ServerContext, shift: LocatedRow) => unknown): FieldAnswer =>
  (shift, _, context) =>
    answer(at(context, homeOf(shift, context)), shift);

/**
 * Details are kept under `parentId`, not the row's own id, and may be absent: callers fall back to
 * no stations and to false.
 */
const detailsOf = (context: ServerContext, { parentId }: LocatedRow) =>
  readRecord<ShiftDetails>(context.database(), "ShiftDetails", String(parentId));

const swapsOf = (context: ServerContext, shift: LocatedRow) =>
  tradesOf(context, shift.parentId).filter(({ type }) => type === "SWAP");

/**
 * The latest swap whatever its status, so it still tells how a trade ended when `swapRequest`,
 * which takes only a waiting one, is null.
 */
const lastSwapOf = (context: ServerContext, shift: LocatedRow) => swapsOf(context, shift).at(-1);

/**
 * The hours are those of the person looking, not of the shift's holder. A viewer without a person
 * gets null, which the optional chains at both callers pass over.
 */
const viewersHours = (context: ServerContext, shift: LocatedRow) =>
  context.personId === null ? null : hoursAround(context, context.personId, shift);

export const shiftAnswers: Answers = {
  Query: {
    scheduleShifts: (_, args, context) => findShifts(args, context),
    allScheduleShifts: async (_, args, context) => pageOf(await findShifts(args, context), args),
    scheduleShift: (_, { parentId }, context) => findShift(context, parentId)?.found ?? null,
    allScheduleDays: (_, args, context) => {
      // Both bounds are inclusive and compare a day's start: with a `startTimestamp` at noon, the
      // day that began that midnight is left out. A missing or null bound leaves that side open.
      const { startTimestamp, endTimestamp } = args.filter ?? {};
      const days = readRecords<ScheduleDay>(context.database(), "ScheduleDay")
        .filter(({ start }) => start >= (startTimestamp ?? 0) && start <= (endTimestamp ?? Infinity))
        .toSorted((a, b) => a.start - b.start);
      return pageOf(
        days.map(({ start }) => ({ dayTimestamp: start })),
        args,
      );
    },
  },
  ScheduleShift: {
    location: there(
      (context) =>
        rowsWhere(context, "Location", (location) => sql`${location}.id = ${context.locationId}`)[0],
    ),
    stations: there((context, shift) =>
      rowsWhere(
        context,
        "Station",
        (station) => sql`${station}.id IN ${anyOf(detailsOf(context, shift)?.stationIds ?? [])}`,
      ),
    ),
    isVolume: there((context, shift) => detailsOf(context, shift)?.isVolume ?? false),
    isReleased: there(isReleased),
    // Needs nothing but the row, so it does without `there`. Any version other than 1 gives null.
    publishedTimestamp: ({ currentPublishedVersion, createTime }) =>
      currentPublishedVersion === 1 ? createTime : null,
    currentHours: there((context, shift) => viewersHours(context, shift)?.without),
    projectedHours: there((context, shift) => viewersHours(context, shift)?.withIt),
    swapRequest: there((context, shift) => showTrade(context, swapsOf(context, shift).find(isWaiting))),
    pickUpRequests: there((context, shift) =>
      tradesOf(context, shift.parentId)
        .filter(({ type }) => type === "PICKUP")
        .map((trade) => showTrade(context, trade)),
    ),
    lastTradeRequest: there((context, shift) => showTrade(context, lastSwapOf(context, shift))),
    lastTradeRequestStatus: there((context, shift) => lastSwapOf(context, shift)?.status),
  },
};
