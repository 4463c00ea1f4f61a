import { GraphQLError } from "graphql";
import { REFUSALS, sayAboutSomebody } from "../../../app/core/refusals";
import { anyOf, sql } from "../../../app/graphql/execution/sql";
import type { LocatedRow, ServerContext } from "../context";
import { firstNameOf } from "./decisions";
import { everywhere } from "./places";

/** Whether somebody was deleted since the schedule was made. */
export const isGone = (there: ServerContext, personId: string): boolean =>
  there.query(sql`SELECT 1 AS gone FROM Person WHERE id = ${personId} AND active = 0`).length > 0;

/** Refuses a shift to somebody who is gone, doesn't have its role, or already works at that time. */
export function requireCanWork(
  there: ServerContext,
  personId: string,
  shift: LocatedRow,
  /** The family of the shift that the person gives away in a trade, which therefore doesn't count. */
  instead?: string | null,
): void {
  const moved = [String(shift.parentId), ...(instead ? [instead] : [])];
  const isSelf = personId === there.personId;
  const name = () => firstNameOf(there, personId);
  if (isGone(there, personId)) throw new GraphQLError(sayAboutSomebody("gone", name()));
  const [role] = there.query(
    sql`SELECT 1 AS held FROM Person_Has_Group
      WHERE personId = ${personId} AND groupId = ${shift.groupId ?? null} AND active = 1`,
  );
  if (!role) throw new GraphQLError(isSelf ? REFUSALS.withoutRole : sayAboutSomebody("withoutRole", name()));
  const isTaken = everywhere(there).some(
    (place) =>
      place.query(
        sql`SELECT 1 AS taken FROM ScheduleShift
          WHERE personId = ${personId} AND active = 1 AND currentPublishedVersion = 1
            AND startTime < ${shift.endTime ?? null} AND endTime > ${shift.startTime ?? null}
            AND parentId NOT IN ${anyOf(moved)} LIMIT 1`,
      ).length > 0,
  );
  if (isTaken) throw new GraphQLError(isSelf ? REFUSALS.busy : sayAboutSomebody("busy", name()));
}
