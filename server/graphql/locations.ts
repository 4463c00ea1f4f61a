import { connection, rowsEverywhere } from "./connections";
import type { Answers } from "./context";

export const locationAnswers: Answers = {
  Query: {
    /** A device knows its own location only. */
    locations: (_, args, context) => rowsEverywhere("locations", "Location", args, context),
    allLocations: connection("locations", "Location", { everywhere: true }),
  },
};
