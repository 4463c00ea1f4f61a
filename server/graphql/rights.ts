import { GraphQLError } from "graphql";
import { sql } from "../../app/graphql/execution/sql";
import type { ServerContext } from "./context";

export async function requireDeviceAdmin(context: ServerContext): Promise<void> {
  const roles = await context.query(
    sql`SELECT "Group".id FROM Person_Has_Group JOIN "Group" ON "Group".id = groupId
      WHERE personId = ${context.personId} AND Person_Has_Group.active = 1 AND "Group".active = 1 AND deviceAdmin = 1`,
  );
  if (roles.length === 0) throw new GraphQLError("UNAUTHORIZED");
}
