import { GraphQLError } from "graphql";
import { saveTogether } from "../../database";
import type { CreateGeoLocationInput, UpdateClockPunchWithGeoLocationInput } from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId } from "./mutation";

const createGeoLocation = getMutationResolver<CreateGeoLocationInput>(
  async ({ longitude, latitude, type }, _context, connection) => {
    const positions = connection.getRepository("GeoLocation");
    const geoLocation = positions.create({ longitude, latitude, type });
    await positions.save();
    return { geoLocation };
  },
);

/** Adds to a punch where it was made, which is known only some seconds later. */
const updateClockPunchWithGeoLocation = getMutationResolver<UpdateClockPunchWithGeoLocationInput>(
  async ({ geoLocationKey, geoLocationType: type, longitude, latitude, ...input }, _context, connection) => {
    const id = requireId("ClockPunch", input.id);
    if (geoLocationKey !== "inGeoLocationId" && geoLocationKey !== "outGeoLocationId")
      throw new GraphQLError(`A punch has no position "${geoLocationKey}"`);
    const [positions, punches] = connection.getRepositories("GeoLocation", "ClockPunch");
    if (!(await punches.exists({ id }))) throw new GraphQLError("There is no such punch");
    const position = positions.create({ longitude, latitude, type });
    punches.update({ id, [geoLocationKey]: position.id });
    await saveTogether([positions, punches]);
    return { clockPunch: { id } };
  },
);

export const placeMutations = {
  createGeoLocation,
  updateClockPunchWithGeoLocation,
} satisfies MutationResolvers;
