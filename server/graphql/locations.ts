import { GraphQLError } from "graphql";
import { connection, rowsEverywhere } from "./connections";
import type { Answers, LocatedRow, ServerContext } from "./context";
import { requireDeviceAdmin } from "./rights";

const DAY = 24 * 3600 * 1000;
const LONGEST_LIFE = 30;

interface TokenInput {
  readonly id: string;
  readonly daysToExpire: number;
}

/** Whoever has the token lets a device into the location. */
const generateLocationToken = async (
  _source: LocatedRow,
  { input: { id, daysToExpire } }: { readonly input: TokenInput },
  context: ServerContext,
) => {
  const { services, call, locationId } = context;
  if (id !== locationId) throw new GraphQLError("UNAUTHORIZED");
  await requireDeviceAdmin(context);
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
