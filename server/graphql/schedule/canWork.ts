import { GraphQLError } from "graphql";
import { anyOf, sql } from "../../../app/graphql/execution/sql";
import type { LocatedRow, ServerContext } from "../context";
import { firstNameOf } from "./decisions";
import { everywhere } from "./places";

/** Refuses a shift to somebody who doesn't have its role, or who already works at that time. */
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
  const [role] = there.query(
    sql`SELECT 1 AS held FROM Person_Has_Group
      WHERE personId = ${personId} AND groupId = ${shift.groupId ?? null} AND active = 1`,
  );
  if (!role)
    throw new GraphQLError(
      isSelf ? "You don't have the role of this shift." : `${name()} doesn't have the role of the shift.`,
    );
  const isTaken = everywhere(there).some(
    (place) =>
      place.query(
        sql`SELECT 1 AS taken FROM ScheduleShift
          WHERE personId = ${personId} AND active = 1 AND currentPublishedVersion = 1
            AND startTime < ${shift.endTime ?? null} AND endTime > ${shift.startTime ?? null}
            AND parentId NOT IN ${anyOf(moved)} LIMIT 1`,
      ).length > 0,
  );
  if (isTaken)
    throw new GraphQLError(
      isSelf ? "You already work at that time." : `${name()} already works at that time.`,
    );
}
