import { GraphQLError } from "graphql";
import { REFUSALS } from "../../../app/core/refusals";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { sql } from "../../../app/graphql/execution/sql";
import { readRecord } from "../../data/records";
import type { ShiftRelease } from "../../data/scheduling";
import { type LocatedRow, nowIn, type ServerContext } from "../context";
import { rowsWhere } from "../rows";
import { findAnywhere } from "./places";

/** Of all versions of a shift (its family) the one that is published. */
export const publishedShift = (context: ServerContext, family: unknown): LocatedRow | undefined =>
  rowsWhere(
    context,
    "ScheduleShift",
    (shift) => sql`${shift}.parentId = ${String(family)} AND ${shift}.currentPublishedVersion = 1`,
  )[0];

/** Finds a shift by the id of its family or of any version. */
export function findShift(context: ServerContext, globalId: string | null | undefined) {
  const id = parseGlobalId(globalId);
  return findAnywhere(context, (there) => {
    const [known] = there.query(sql`SELECT parentId FROM ScheduleShift WHERE id = ${id} OR parentId = ${id}`);
    return known && publishedShift(there, known.parentId);
  });
}

export function requireShift(context: ServerContext, globalId: string) {
  const found = findShift(context, globalId);
  if (!found) throw new GraphQLError(REFUSALS.shiftGone);
  return { there: found.there, shift: found.found };
}

/** How the owner of a shift has given it away. What an earlier owner did with it doesn't count. */
export function readRelease(
  context: ServerContext,
  { parentId, personId }: LocatedRow,
): ShiftRelease | undefined {
  const release = readRecord<ShiftRelease>(context.database(), "ShiftRelease", String(parentId));
  const { personId: ownerId = personId } = release ?? {};
  return ownerId === personId ? release : undefined;
}

export const isReleased = (context: ServerContext, shift: LocatedRow): boolean =>
  readRelease(context, shift)?.isOpen ?? false;

/** The times of shifts as screens show them. A shift that is gone has none. */
export const timesOf = (...shifts: readonly (LocatedRow | undefined)[]): readonly unknown[] =>
  shifts.flatMap((shift) => (shift ? [shift.startTime, shift.endTime] : []));

export function requireUpcoming(context: ServerContext, { startTime }: LocatedRow): void {
  if (Number(startTime) <= nowIn(context)) throw new GraphQLError(REFUSALS.shiftBegun);
}
