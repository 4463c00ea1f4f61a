/*
 * Answers which locations a device can see and hands out tokens for connecting another device to
 * the same location.
 */
import { GraphQLError } from "graphql";
import { connection, rowsEverywhere } from "./connections";
import type { Answers } from "./context";
import { requireRight } from "./rights";

/**
 * In milliseconds, like the clock to which it is added.
 */
const DAY = 24 * 3600 * 1000;
const LONGEST_LIFE = 30;

export const locationAnswers: Answers = {
  Query: {
    /** A device knows its own location only. */
    locations: (_, args, context) => rowsEverywhere("locations", "Location", args, context),
    allLocations: connection("locations", "Location", { everywhere: true }),
  },
  Mutation: {
    /** Makes a token with which one device can be connected to the location. */
    generateLocationToken({ id, daysToExpire }, context) {
      const { services, call, locationId } = context;
      // A device can ask only for its own location, whatever rights the person has.
      if (id !== locationId) throw new GraphQLError("UNAUTHORIZED");
      requireRight(context, ({ isDeviceAdmin }) => isDeviceAdmin);
      // Both bounds are included: 1 and 30 pass, 0 and 31 don't.
      if (daysToExpire < 1 || daysToExpire > LONGEST_LIFE)
        throw new GraphQLError(`A token lasts 1 to ${LONGEST_LIFE} days`);
      return {
        domain: call.origin,
        tokens: [services.registry.giveToken(locationId, services.now() + daysToExpire * DAY)],
      };
    },
  },
};
