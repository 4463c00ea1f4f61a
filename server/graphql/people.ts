import { GraphQLError } from "graphql";
import type { Answers } from "./context";

export const peopleAnswers: Answers = {
  Person: {
    /** Devices get the PINs with their location's rows, to check them without a network. Nobody else needs one. */
    pin() {
      throw new GraphQLError("UNAUTHORIZED");
    },
  },
};
