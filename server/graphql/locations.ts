import { GraphQLError } from "graphql";
import { sql } from "../../app/graphql/execution/sql";
import { connection, rowsEverywhere } from "./connections";
import type { Answers, LocatedRow, ServerContext } from "./context";

const DAY = 24 * 3600 * 1000;
const LONGEST_LIFE = 30;

interface TokenInput {
  readonly id: string;
  readonly daysToExpire: number;
}

const isDeviceAdmin = async (context: ServerContext): Promise<boolean> => {
  const roles = await context.query(
    sql`SELECT "Group".id FROM Person_Has_Group JOIN "Group" ON "Group".id = groupId
      WHERE personId = ${context.personId} AND Person_Has_Group.active = 1 AND "Group".active = 1 AND deviceAdmin = 1`,
  );
  return roles.length > 0;
};

/** Whoever has the token lets a device into the location. */
const generateLocationToken = async (
  _source: LocatedRow,
  { input: { id, daysToExpire } }: { readonly input: TokenInput },
  context: ServerContext,
) => {
  const { services, call, locationId } = context;
  if (id !== locationId || !(await isDeviceAdmin(context))) throw new GraphQLError("UNAUTHORIZED");
  if (daysToExpire < 1 || daysToExpire > LONGEST_LIFE)
    throw new GraphQLError(`A token lasts 1 to ${LONGEST_LIFE} days`);
  return {
    domain: call.origin,
    tokens: [services.registry.giveToken(locationId, services.now() + daysToExpire * DAY)],
  };
};

export const locationAnswers: Answers = {
  Query: {
    /** A device knows its own location only. */
    locations: (_, args, context) => rowsEverywhere("locations", "Location", args, context),
    allLocations: connection("locations", "Location", { everywhere: true }),
  },
  Mutation: { generateLocationToken },
};
